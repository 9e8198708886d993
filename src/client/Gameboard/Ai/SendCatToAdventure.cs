/*
 * Puts the cat at an entrance and queues a teleport in, a wait and a teleport out. This object is
 * the config provider of both teleports, so its Forward decides which way they go. Each frame
 * HandleUpdate looks at whether the unit is still hidden, and when it isn't, completes the task on
 * which the wait step depends. The HUD stays blocked until the wait handler runs, or the action
 * finishes or is dropped.
 */
using Game.UI.Main;

namespace Game.Gameboard.Ai;

/// <summary>Sends a cat through the portal or into the dungeon, and brings it back when the game there is over.</summary>
public sealed class SendCatToAdventure : AiErrand, ITeleportConfigProvider
{
    private TaskCompletionSource<bool> _thGameCompleted = new();
    private IInteractablePointsProvider? _pointsProvider;
    private bool _blocksHud;

    public float Duration => 0.4f;
    public bool Forward { get; private set; }

    protected override void Initialize()
    {
        BlockHud(true);
        // A completed source can't be used again, so each run needs its own.
        _thGameCompleted = new();
        var area = Core.Cat.Area;
        // The portal is chosen only while a treasure hunting game runs and the portal exists;
        // otherwise the cat goes to the dungeon.
        _pointsProvider = area.GameArea is { TreasureHunting.IsGameStarted: true, Buildings.ThPortal: { } portal }
            ? area.GetObject(portal)
            : area.Dungeon;
        var place = _pointsProvider.OccupyPoint(Core.Cat.Object, occupy: true);
        Agent.Enabled = false;
        Core.Cat.Transform.Position = place;
        Animator.Trigger(IdleTrigger);
        Forward = true;

        // A cat whose object is already inactive has nothing to shrink, so it starts with the
        // wait.
        if (Core.Cat.Object.ActiveSelf) AddAction(CreateTeleportAction());
        AddAction(CreateWaitAction());
        AddAction(CreateTeleportAction());
        base.Initialize();
    }

    protected override bool HandleUpdate(float dt)
    {
        if (!Core.Cat.Unit.IsHidden && !_thGameCompleted.Task.IsCompleted)
        {
            // Forward must change before the task completes, so that the next teleport grows the
            // cat.
            Forward = false;
            _thGameCompleted.SetResult(true);
        }
        return base.HandleUpdate(dt);
    }

    protected override void HandleFinish()
    {
        BlockHud(false);
        base.HandleFinish();
    }

    protected override void HandleDrop()
    {
        BlockHud(false);
        base.HandleDrop();
    }

    /// <summary>Unblocks the HUD only if this action has blocked it.</summary>
    private void BlockHud(bool block)
    {
        if (block || _blocksHud) HudPanel.BlockInput(block);
        _blocksHud = block;
    }

    private AiTeleport CreateTeleportAction()
    {
        var teleport = Core.GetAction<AiTeleport>();
        teleport.SetTeleportConfigProvides(this);
        return teleport;
    }

    private AiWaitForTask CreateWaitAction()
    {
        var wait = Core.GetAction<AiWaitForTask>();
        wait.SetTask(_thGameCompleted.Task);
        wait.SetHandlers(HandleWaitForStart, null);
        return wait;
    }

    /// <summary>Frees the place at the door for the next cat, because this cat is inside.</summary>
    private void HandleWaitForStart()
    {
        _pointsProvider.ReleasePoint(Core.Cat.Object);
        BlockHud(false);
    }
}
