using Game.Managers;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Game.Gameboard;

/// <summary>
/// The portal that hunts start from. After a hunt, its rewards fly from the portal to the counters of the HUD, and the items that unlock an
/// expansion fly to the darkness over it.
/// </summary>
public sealed class ThPortalObject : BuildingObject, ITypedMessageListener<TreasureHuntingManager.FinishGame>
{
    private const float CameraTime = 1;

    private IDisposable? _subscription;
    private Task _briefing = Task.CompletedTask;

    public override void Setup(GameAreaObject area, Building unit)
    {
        base.Setup(area, unit);
        var dispatcher = area.GameArea.Dispatcher;
        _subscription ??= Listen(() => dispatcher.AddListener(this), () => dispatcher.RemoveListener(this));
    }

    public bool IsInteractionPossible() => Unit is { IsDestroyed: false };

    /// <summary>Opens the briefing, unless an earlier click is already opening it.</summary>
    public Task TryInteract() =>
        IsInteractionPossible() && _briefing.IsCompleted ? _briefing = ThBriefingPopup.TryOpen(force: false) : Task.CompletedTask;

    public void HandleMessage(TreasureHuntingManager.FinishGame message) => Deliver(message).HandleErrors();

    /// <summary>
    /// Shows what a hunt has brought. The board has paused the popup queue. The queue runs again when the items for the darkness have
    /// arrived, and also after an error.
    /// </summary>
    private async Task Deliver(TreasureHuntingManager.FinishGame finish)
    {
        var ui = GameManager.Instance.UI;
        var loot = finish.Received.ToLookup(item => item.Item?.ItemCategory == ItemCategory.Token);
        try
        {
            if (!finish.IsSucceeded) return;
            HudPanel.AddFlyingItems(new ItemArray(loot[false]), Object);
            await DeliverTargets(finish.UnlocksAmount);
        }
        finally { ui.IsPopupQueuePaused = false; }
        if (IsAlive) DeliverTokens(new ItemArray(loot[true]));
    }

    private Task DeliverTargets(int amount)
    {
        if (Area.GameArea.ExpansionManager.Current?.GetDarknessObject() is not { } darkness) return Task.CompletedTask;
        if (darkness.Expansion.IsFinished)
            GameManager.Instance.Cameras.TransitionToPosition(darkness.Object.GetInteractableTransform(out _).Position, CameraTime);
        return darkness.AddTargetItems(amount, Transform);
    }

    private void DeliverTokens(ItemArray tokens)
    {
        if (!tokens.IsEmpty()) GameManager.Instance.UI.PauseQueueUntil(HudPanel.AddFlyingItems(tokens, Object).AllDelivered);
    }
}
