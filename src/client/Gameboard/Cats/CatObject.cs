using Game.Assets.NormalMapManager;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats.Indicator;
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.Sound;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Space;
using Shared.GameArea.Cats;
using Shared.Models;
using Shared.Platform.Logger;

namespace Game.Gameboard.Cats;

/// <summary>
/// Shows one cat in the town. A cat at home is hidden, and waits until its house lets it out. Its position is stored on this device only.
/// </summary>
public sealed class CatObject : Component
{
    [SceneField] private SceneObject _footprintTemplate = null!;

    /// <summary>
    /// Everything that wants the cat's bubble hidden. A flag isn't enough, because an action ends only after the next action has hidden the
    /// bubble.
    /// </summary>
    private readonly HashSet<object> _indicatorHiders = [];
    private CatStateIndicator? _stateIndicator;
    private CatLocalState _catLocalState = null!;
    private Footprints _footprints = null!;
    private CatHouseObject? _catHouse;
    private bool _isVisible;
    private bool _focusAfterExit;

    /// <summary>The earth that flies when the cat digs.</summary>
    [SceneField] public SceneObject DigParticles { get; private set; } = null!;

    public Cat Unit { get; private set; } = null!;
    public GameAreaObject Area { get; private set; } = null!;
    public AiCore AiCore { get; private set; } = null!;
    public CatBehaviour Behaviour { get; private set; } = null!;
    public BoxCollider Collider { get; private set; } = null!;
    public CatInteraction? Interaction { get; private set; }
    public MinigameObject MinigameObject { get; private set; } = null!;

    public bool IsAdsIndicatorVisible => _stateIndicator is { IsAdsIndicatorVisible: true };

    /// <summary>
    /// Whether the cat offers an ad. Such a cat isn't chosen for a mini-game, because the ad's bubble would cover the game's bubble.
    /// </summary>
    public bool IsWaitingForAds { get => field || IsAdsIndicatorVisible; set; }

    /// <summary>Whether the cat has just come to town, and waits in its house until the player has met it.</summary>
    public bool IsNewCat { get; private set; }

    /// <summary>
    /// Whether the player is looking for this cat. If so, it doesn't stay where it can't be seen, such as behind a house.
    /// </summary>
    public bool IsSought
    {
        get;
        set
        {
            field = value;
            if (IsHiding) AiCore.EndPastime();
        }
    }

    /// <summary>Whether the player is looking for this cat, but can't see it where it is.</summary>
    public bool IsHiding => IsSought && Object.ActiveSelf && !Area.IsSeen(Transform.Position);

    public bool IsAtHome => _catLocalState.IsHome;
    public bool CanExitFromHome => !IsNewCat && IsAtHome;

    /// <summary>Null if the cat has no house, or the house has no object in the scene.</summary>
    public CatHouseObject? CatHouse => _catHouse is { IsAlive: true } ? _catHouse
        : _catHouse = Unit.House is { } house ? Area.GetBuilding(house.Id) as CatHouseObject : null;

    public void Setup(GameAreaObject area, Cat unit, bool isNewCat)
    {
        (Area, Unit, IsNewCat) = (area, unit, isNewCat);
        Object.Get<ModelRenderer>()!.Model = unit.Data.Name;
        Actor.Offer(Object);
        _catLocalState = GameManager.Instance.Context.LocalState.GetLocalState(unit);
        (Transform.Position, Transform.Rotation) = (_catLocalState.Position, _catLocalState.Rotation);
        Behaviour = _catLocalState.Behaviour;
        Behaviour.Initialize();
        _footprints = new(Transform, _footprintTemplate);
        _stateIndicator = new(Object);
        AiCore = new(this);
        // A cat that is shut in would walk through the walls, and one from a damaged file may be anywhere.
        if (IsAtHome || isNewCat || Transform.IsShutIn()) SendToHouse();
    }

    public void SendToHouse()
    {
        _catLocalState.IsHome = true;
        Object.SetActive(false);
        HideIndicator(this);
        AiCore.Disable();
        if (CatHouse is { } house) house.AddToExitFromHouseQueue(this);
        else Log.Error($"Cat ({Unit.Data.Name}) has no house to come out of, and stays away.");
    }

    /// <summary>Called by the cat's house when it is this cat's turn to come out.</summary>
    public void ExitFromHouse(Transform exitPoint)
    {
        _catLocalState.IsHome = false;
        // If another building stands in front of the door, the cat appears on the nearest free ground.
        exitPoint.FindNavMeshPosition(out var outside, BoardObjectExtention.RoundTheCorner);
        (Transform.Position, Transform.Rotation) = (outside, exitPoint.Rotation);
        AiCore.Enable();
        ShowIndicator(this);
        // Play the sound of two steps.
        for (var paw = 0; paw < 2; paw++) SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatExitHouse, Transform);
        if (!_focusAfterExit) return;
        _focusAfterExit = false;
        Area.FollowCat(this);
    }

    /// <summary>Lets a new cat come out of its house, now that the player has met it. The camera then follows the cat.</summary>
    public void AllowExitFromHome()
    {
        IsNewCat = false;
        _focusAfterExit = true;
    }

    /// <summary>Sends the cat home if a building was put down where it stands, or if the building has shut it in.</summary>
    public void HandleExitBuildingEditMode(BuildingObject? editedObject)
    {
        if (editedObject is null || IsAtHome || Unit.IsHidden) return;
        var cell = Area.WorldToGrid(Transform.Position);
        var isUnderIt = editedObject.UnitBounds.Contains(cell.X, cell.Y) && Area.GridCells.IsCellOccupied(cell.X, cell.Y);
        if (isUnderIt || Transform.IsShutIn()) SendToHouse();
    }

    /// <summary>Sends the cat to the hunt or the dungeon for which it was chosen, if any. The same action also brings it back.</summary>
    public void ValidateCatActivity()
    {
        if (Unit.Activity == CatActivity.TreasureHunting) AiCore.ForceNextAction(AiCore.GetAction<SendCatToAdventure>(), immediately: true);
    }

    /// <summary>Lets the cat rush to an object, and the camera follow the cat.</summary>
    public void MoveTo(SceneObject? target, bool useJump)
    {
        Area.FollowCat(this);
        var action = AiCore.GetAction<SendCatToObject>();
        action.SetTarget(target, useJump);
        AiCore.ForceNextAction(action, immediately: false);
    }

    public void ShowMinigameTrigger(BubblePopup.Options options, Action enable) => _stateIndicator?.SetMinigameTrigger(options, enable);
    public void StartMinigame(IMinigameScenario scenario) => _stateIndicator?.StartMinigame(scenario);
    public void StopMinigame(bool success) => _stateIndicator?.StopMinigame(success);

    /// <summary>Hides the cat's bubble until the same hider shows it again.</summary>
    public void HideIndicator(object hider)
    {
        _indicatorHiders.Add(hider);
        _stateIndicator?.SetVisible(false);
    }

    public void ShowIndicator(object hider)
    {
        _indicatorHiders.Remove(hider);
        _stateIndicator?.SetVisible(_indicatorHiders.Count == 0);
    }

    public void SetVisible(bool visible)
    {
        if (_isVisible == visible) return;
        _isVisible = visible;
        AiCore.VisibilityChanged(visible);
    }

    public void ChangeColliderActivity(bool isActive) => Collider.Enabled = isActive;

    protected override void OnCreated()
    {
        Collider = Object.Get<BoxCollider>()!;
        Interaction = Object.Get<CatInteraction>();
        Object.Add<MaterialInitializeProcess>();
        MinigameObject = Object.Get<MinigameObject>()!;
        Transform.LocalScale = GameManager.GameSettings.CatScaleForGameScene;
    }

    protected override void OnFrame(float seconds)
    {
        if (IsAtHome) return;
        (_catLocalState.Position, _catLocalState.Rotation) = (Transform.Position, Transform.Rotation);
        Behaviour.Update(seconds);
        _footprints.FrameUpdate();
        _stateIndicator?.TrySetAdvertisement();
    }

    protected override void OnDestroyed()
    {
        // Clear this first: an errand that AiCore drops shows the cat's bubble again, but the bubbles are destroyed with the town.
        _stateIndicator = null;
        AiCore?.Destroy();
    }
}
