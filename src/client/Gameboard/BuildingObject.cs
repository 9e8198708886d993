using System.Numerics;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.UI.Buildings;
using Game.UI.Buildings.Indicators;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.Gameboard;

/// <summary>One building in the world, or the preview of one that the player is about to buy.</summary>
public class BuildingObject : Component, IInteractablePointsProvider
{
    /// <summary>How far from a building's walls cats come out and go in.</summary>
    private const float DoorStep = 0.4f;
    /// <summary>How far above the roof popups and fireworks are shown.</summary>
    private const float AboveRoof = 0.6f;
    /// <summary>
    /// Above higher roofs, popups hang as if the roof ended at this height: over the tip of a spire they would be off the screen most of
    /// the time.
    /// </summary>
    private const float HighestRoof = 7.5f;
    /// <summary>Lifts the building a little above the land, so that the two don't flicker where they meet.</summary>
    private const float AboveGround = 0.01f;

    [SceneField] private List<InteractableObjectPoint> _interactablePoints = [];

    [SceneField] private SceneObject _fxRoot = null!;

    private NavObstacle? _obstacle;
    private ModelSkinMediator _skinMediator = null!;
    private BuildingFXMediator? _fxMediator;
    private Action<bool>? _buyConfirmationHandler;
    private bool _takesClicks = true;

    public virtual IReadOnlyList<InteractableObjectPoint> InteractablePoints => _interactablePoints;

    /// <summary>Null for a preview.</summary>
    public Building? Unit { get; private set; }
    public GameAreaObject Area { get; private set; } = null!;
    public BuildingItem Item { get; private set; } = null!;
    public BuildingInteraction Interaction { get; private set; } = null!;
    public BoxCollider Collider { get; private set; } = null!;
    public bool IsRemoved { get; private set; }

    /// <summary>Opens the indicator over the building. Null for previews, decorations and the portal, which have none.</summary>
    public Task<BuildingsIndicatorPopup>? IndicatorTask { get; private set; }

    public GridPosition UnitPosition => Unit?.Position ?? default;
    public GridRotation UnitRotation => Unit?.Rotation ?? GridRotation.Rotate0;
    public GridBounds UnitBounds => GetGridBoundsFrom(UnitPosition, UnitRotation);

    /// <summary>Whether cats have to walk round the building.</summary>
    public bool IsNavMeshObstacleEnabled
    {
        get => _obstacle is { Enabled: true };
        set { if (_obstacle is not null) _obstacle.Enabled = value; }
    }

    /// <summary>Whether any part of the line from the building's middle to the point above its roof is on the screen.</summary>
    public bool IsInPicture
    {
        get
        {
            if (CameraManager.MainCamera is not { } camera) return false;
            var foot = camera.PointOnScreen(Transform.Position);
            var top = camera.PointOnScreen(Object.GetInteractableTransform(out _).Position);
            return new Rect(Vector2.Min(foot, top), Vector2.Max(foot, top)).Overlaps(new(Vector2.Zero, camera.PictureSize));
        }
    }

    /// <summary>Whether the building is hidden because the camera is too near. Clicks then go to what stands behind it.</summary>
    public bool IsFaded
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangeColliderActivity(_takesClicks);
        }
    }

    /// <summary>Sets up the preview of a building that the player may buy.</summary>
    public void Setup(GameAreaObject area, BuildingItem item)
    {
        Take(area, item);
        // Scripts take an actor with the name of a skin for a building in the town, so the skin of a preview must not become an actor.
        _skinMediator.MakesActors = false;
        ActivateSkin();
        Interaction.Setup();
    }

    public virtual void Setup(GameAreaObject area, Building unit)
    {
        if (Unit is not null) Unit.State.StateChanged -= StateChangedFull;
        Unit = unit;
        unit.State.StateChanged += StateChangedFull;
        Take(area, unit.Item);
        StateChangedFull();
        if (unit.State.IsUnderConstruction) ViewStateChanged();
        RestoreUnitPosition();
        CloseIndicator();
        if (Item.ItemCategory is not (ItemCategory.Decoration or ItemCategory.ThPortal))
            IndicatorTask = BuildingsIndicatorPopup.TryOpen(this).HandleErrors();
        Interaction.Setup();
    }

    /// <summary>Updates everything that is shown of the building's state.</summary>
    public void StateChangedFull()
    {
        ActivateSkin();
        if (Unit is not { State: var state } || Item.ItemCategory == ItemCategory.Decoration) return;
        if (state.IsConstructionCompleted) Play(SoundGeneralHolder.Instance?.BuildingEnd);
        else if (state.IsUnderConstruction || state.IsUnderUpgrade) Play(SoundGeneralHolder.Instance?.BuildingStart);
        if (_fxMediator is null)
        {
            _fxMediator = Object.Add<BuildingFXMediator>();
            _fxMediator.Init(_fxRoot.Transform);
        }
        _fxMediator.ApplyFX(state, Item.Prefab.Path ?? "");
    }

    /// <summary>
    /// Called when the player has bought, opened or improved the building. Starts fireworks unless it is under construction.
    /// </summary>
    public virtual void ViewStateChanged()
    {
        if (Unit is not { State.IsUnderConstruction: false }) return;
        var point = InteractablePoints.FirstOrDefault(p => p.ActionType == InteractableObjectPoint.Type.FireWork);
        if (point is not null) _fxMediator?.StartFx(GameManager.GameSettings.FireWorks, point.Transform);
    }

    /// <summary>Puts this object where the building stands in the game's state.</summary>
    public void RestoreUnitPosition()
    {
        Transform.Position = Area.GetWorldPosition(UnitBounds) + Vector3.UnitY * AboveGround;
        Transform.LocalEuler = new(0, UnitRotation.ToDegrees(), 0);
    }

    /// <summary>Sends the command that moves the building. This object follows when the command has run.</summary>
    public void MoveBuilding(GridBounds gridBounds, GridRotation rotation)
    {
        if (Unit is null) return;
        GameManager.Instance.StateProcessor.Update(new Building.Manipulate(Unit, gridBounds.Min, rotation));
        BuildingsLogger.Debug($"GridBounds: {gridBounds}");
    }

    public BuildingObject? CreateNew(Building buildingUnit) => Area.AddBuilding(buildingUnit);

    public virtual void Remove(bool immediate)
    {
        IsRemoved = true;
        CloseIndicator();
        if (immediate) Object.DestroyNow();
        else Run(RemoveEffect());
    }

    protected virtual IEnumerator<Wait> RemoveEffect()
    {
        Object.Destroy();
        yield break;
    }

    public void SetIndicatorVisible(bool visible) => WithIndicator(indicator => indicator.IsHidden = !visible);

    /// <summary>Opens the building if its construction is done, and else shows how far the construction has come.</summary>
    public void TryConstructionComplete()
    {
        if (Unit is { State.IsConstructionCompleted: true }) Interaction.ProcessConstructionCompleted();
        else if (Unit is not null) _ = BuildingUpgradePopup.TryOpen(Unit).HandleErrors();
    }

    /// <summary>The handler is called once, and told whether the player has bought the building of this preview.</summary>
    public void SetBuyConfirmationhandler(Action<bool> handler) => _buyConfirmationHandler = handler;

    public void InvokeBuyConfirmationhandler(bool wasConfirm)
    {
        var handler = _buyConfirmationHandler;
        _buyConfirmationHandler = null;
        handler?.Invoke(wasConfirm);
    }

    public void ChangeColliderActivity(bool isActive)
    {
        _takesClicks = isActive;
        Collider.Enabled = isActive && !IsFaded;
    }

    public string GetModelSkinName() => Unit?.State switch
    {
        null => Item.InitialState.ModelName,
        { IsUnderConstruction: true } state => state.CurrentUpgrade.ConstructionModelName,
        var state => state.CurrentUpgrade.ModelName,
    };

    /// <summary>Columns and rows of the building before it is rotated.</summary>
    public (int X, int Y) GetGridSize() => (Item.SizeX, Item.SizeY);

    public (int X, int Y) GetGridSize(GridRotation rotation) => rotation.IsVertical ? (Item.SizeY, Item.SizeX) : GetGridSize();

    /// <summary>
    /// The cell under the building's middle. If the middle lies between two cells, this is the one with the lower X or the higher Y.
    /// </summary>
    public GridPosition GetGridPosition(GridRotation rotation)
    {
        var (x, y) = GetGridSize(rotation);
        return Area.WorldToGrid(Transform.Position + new Vector3(x % 2 == 0 ? -0.5f : 0, 0, y % 2 == 0 ? 0.5f : 0));
    }

    /// <summary>The cells that the building covers when its first cell is at this position.</summary>
    public GridBounds GetGridBoundsFrom(GridPosition first, GridRotation rotation)
    {
        var (x, y) = GetGridSize(rotation);
        return GridExtensions.CellsFrom(first, x, y);
    }

    /// <summary>The cells that the building covers when its middle is at this position.</summary>
    public GridBounds GetGridBoundsAt(GridPosition position, GridRotation rotation)
    {
        var (x, y) = GetGridSize(rotation);
        return GetGridBoundsFrom(new(
            x == 1 ? position.X : (int)MathF.Floor(position.X - 0.5f * x + 1),
            y == 1 ? position.Y : (int)MathF.Floor(position.Y - 0.5f * y + 0.5f)), rotation);
    }

    /// <summary>The cells that the building covers at its current position, even while the player moves it.</summary>
    public GridBounds GetGridBounds(GridRotation rotation) => GetGridBoundsAt(GetGridPosition(rotation), rotation);

    protected override void OnCreated()
    {
        _obstacle = Object.Get<NavObstacle>();
        Interaction = Object.Get<BuildingInteraction>()!;
        Collider = Object.Get<BoxCollider>()!;
        _skinMediator = Object.Add<ModelSkinMediator>();
        Object.Add<NearCameraFade>();
        Actor.Offer(Object);
    }

    protected override void OnDestroyed()
    {
        if (Unit is not null) Unit.State.StateChanged -= StateChangedFull;
    }

    private void WithIndicator(Action<BuildingsIndicatorPopup> use)
    {
        if (IndicatorTask is { } opening) opening.CallbackOrHandleErrors(_ => use(opening.Result));
    }

    private void CloseIndicator()
    {
        WithIndicator(indicator => indicator.SimpleClose());
        IndicatorTask = null;
    }

    private void Play(AudioClipGroup? sound) => SoundManager.Instance?.PlayClipGroup(sound, Transform);

    private void ActivateSkin()
    {
        var skin = GetModelSkinName();
        _skinMediator.ActivateSkin(Item.Name, skin);
        Collider.Relief = World.Resources.Load<Relief>($"models/{skin}");
        if (Collider.Relief is not { Max.Y: var roof }) return;
        var height = MathF.Min(roof, HighestRoof) + AboveRoof;
        foreach (var point in _interactablePoints)
            if (point.Transform.LocalPosition is { Y: > 0 } place) point.Transform.LocalPosition = place with { Y = height };
    }

    private void Take(GameAreaObject area, BuildingItem item)
    {
        var isNew = Item is null;
        (Area, Item) = (area, item);
        if (isNew) Fit();
    }

    /// <summary>
    /// Fits the template to the building's size. The template gives points as fractions of the way from the middle (0) to a wall (1).
    /// </summary>
    private void Fit()
    {
        var half = new Vector3(Item.SizeX, 0, Item.SizeY) * (GridExtensions.CellSize / 2);
        Collider.Size = half * 2 + Vector3.UnitY;
        Collider.Center = Vector3.UnitY / 2;
        // Scale the effects, which were made for a building three units wide: they have to be visible outside the walls.
        _fxRoot.Transform.LocalScale = new(MathF.Max(half.X, half.Z) / 1.5f);
        foreach (var point in _interactablePoints) point.Transform.LocalPosition *= half + new Vector3(DoorStep, 1, DoorStep);
    }
}
