using System.Numerics;
using Game.Analytics;
using Game.GameCamera;
using Game.Input;
using Game.Managers;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine.Input;
using Shared.GameArea;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

public enum BuildingInteractionMode { Look = 0, Move = 1 }

/// <summary>What the player does with a building: select it, collect what it made, move it and put it down.</summary>
public class BuildingInteraction : InteractionBase
{
    /// <summary>
    /// A new building gets its first place where the player sees it: in an area of this many cells around the middle of the screen.
    /// </summary>
    private const int WindowWidth = 18, WindowHeight = 14;
    /// <summary>How far the camera goes in a frame while the building is held at the edge of the screen.</summary>
    private const float ScrollStep = 0.3f;
    /// <summary>When a building is lifted, the camera has to be at least this many times as high as the building.</summary>
    private const float LeastHeight = 1.5f;
    /// <summary>How many seconds the camera takes to move away from a building that is lifted.</summary>
    private const float StepBackTime = 0.3f;

    /// <summary>The part of the screen, around its middle, in which a building is dragged without moving the camera.</summary>
    private static readonly Vector2 _stillArea = new(3 / 4f, 1 / 2f);

    private TapDetectHelper _taps = null!;
    /// <summary>Where the building stood when the drag began.</summary>
    private Vector3 _beginDragPosition;
    /// <summary>The way on the ground from the building to the point by which the pointer holds it.</summary>
    private Vector3 _beginDragOffset;
    private bool _snapToGrid = true;
    private Task<ActivateEditBuildingPopup>? _activateEditTask;

    public BuildingObject Building { get; private set; } = null!;
    public HighlightBuilding? Highlight { get; private set; }
    public GameAreaObject Area => Building.Area;

    /// <summary>The rotation and the cells that the building gets if the player confirms now.</summary>
    public GridRotation EditRotation { get; private set; }
    public GridBounds EditGridBounds { get; private set; }

    public bool IsSelected => Area.SelectedBuilding == Building;
    public bool IsEditable => Area.EditableBuilding == Building;
    public bool IsPositionFree => Area.GridCells.IsAreaFree(EditGridBounds);

    public BuildingInteractionMode BuildingInteractionMode { get; protected set; }

    /// <summary>How far above the land the building is held.</summary>
    public Vector3 GetUpOffsetVector() =>
        BuildingInteractionMode == BuildingInteractionMode.Move ? Vector3.UnitY * Area.BuildingSettings.BuildingOffsetY : Vector3.Zero;

    public void Setup()
    {
        ResetEdit();
        if (Building.Unit is null) SetOnFreeArea(Transform.Position);
    }

    /// <summary>From now on the building follows the pointer.</summary>
    public void StartMove()
    {
        CanHandlePointerDown = true;
        Grab();
    }

    /// <summary>Puts the building back to its place in the game's state. A preview that wasn't bought is destroyed.</summary>
    public void StopMove()
    {
        CanHandlePointerDown = false;
        if (Building.Unit is null)
        {
            Object.Destroy();
            return;
        }
        Building.RestoreUnitPosition();
        ResetEdit();
    }

    public void RotateBuilding()
    {
        EditRotation = EditRotation.Rotate();
        EditGridBounds = Building.GetGridBoundsFrom(EditGridBounds.Min, EditRotation);
        Transform.LocalEuler = new(0, EditRotation.ToDegrees(), 0);
        // The building turns around its first cell, which moves the building's middle.
        Transform.Position = Area.GetWorldPosition(EditGridBounds);
        UpdateGridPosition();
        Highlight?.UpdateGrid();
    }

    public void ConfirmBuilding()
    {
        if (!IsPositionFree) return;
        if (Building.Unit is { } unit)
        {
            if (unit.Position != EditGridBounds.Min || unit.Rotation != EditRotation) Building.MoveBuilding(EditGridBounds, EditRotation);
            Area.StopMoving(null);
            return;
        }
        var place = new BuildingParams(EditGridBounds.Min, EditRotation);
        var purchase = GameManager.Instance.StateProcessor.Update(new Building.Purchase(Building.Item, place));
        if (purchase is not null) Area.StopMoving(Building.CreateNew(purchase.Building));
    }

    /// <summary>Opens a building whose construction is done.</summary>
    public bool ProcessConstructionCompleted()
    {
        if (Building.Unit is not { State.IsConstructionCompleted: true } unit) return false;
        var upgrading = unit.State.IsUnderUpgrade;
        if (GameManager.Instance.StateProcessor.Update(new BuildingState.Finish(unit)) is not { } finish) return false;
        AnalyticsTracker.TrackBuildAccept(unit, upgrading);
        HudPanel.AddFlyingItems(finish.Reward, Object);
        return true;
    }

    protected override void OnCreated()
    {
        Building = Object.Get<BuildingObject>()!;
        Highlight = Object.Get<HighlightBuilding>();
        _taps = new(World);
    }

    protected override bool OnClick()
    {
        if (Building.Unit is not { } unit || Area.EditableBuilding is not null) return true;
        if (!IsSelected) Area.SelectBuilding(Building);
        if (unit.IsBlocked || ProcessConstructionCompleted()) return true;
        // If the storage is full, a click only selects the building. An attempt to collect would end the selection again, so the player
        // could never use the building's buttons.
        if (Building is ExtractionObject extraction && Area.GameArea.Inventory.CanAddItem(unit.Item.ResourceItem!))
            extraction.OnExtractionClick(force: false);
        return true;
    }

    protected override bool OnHoldTouch()
    {
        if (Building.Unit is not { IsBlocked: false } || IsEditable || !CanMove) return true;
        _activateEditTask = ActivateEditBuildingPopup.TryOpen(Building).HandleErrors();
        GameManager.Instance.Cameras.Input.Abort();
        return true;
    }

    protected override void OnPointerUp(PointerEvent e) => DiscardHold();

    protected override void OnBeginDrag(PointerEvent e)
    {
        if (!CanMove) return;
        DiscardHold();
        if (IsSelected) Lift();
        else if (IsEditable) Grab();
    }

    protected override void OnEndDrag(PointerEvent e)
    {
        if (IsEditable) UpdatePosition(e.Position);
        _beginDragOffset = Vector3.Zero;
    }

    protected override void OnFrame(float seconds)
    {
        base.OnFrame(seconds);
        if (IsSelected)
        {
            // The first half of a double click moves the camera, so the second may miss the building.
            if (!IsDoubleClicked && IsTappedOutside()) Area.StopSelection();
        }
        else if (IsEditable)
        {
            if (FindTarget() is { } point)
            {
                UpdatePosition(point);
                ScrollAtEdge(point);
            }
            if (World.Input.WasReleased(Key.S)) _snapToGrid = !_snapToGrid;
        }
    }

    /// <summary>The pixel at which the pointer took hold of the building.</summary>
    private Vector2 GrabPoint => World.Pointers.Current.PressPosition;
    private bool IsUnderPointer => GameInputModule.GetDynamicInputHandlerUnderPointer() == this;
    private bool IsDoubleClicked => World.Pointers.Current.IsSecondTap;
    private bool CanMove => Building.Item.IsMovable && Building.Unit is not { State.IsRuins: true };

    /// <summary>From now on the pointer moves the building and not the camera.</summary>
    private void Lift()
    {
        GameManager.Instance.Cameras.Input.Abort();
        Area.MoveBuilding(Building, animateGridAppearing: false);
    }

    private void DiscardHold()
    {
        if (_activateEditTask is { } opening) opening.CallbackOrHandleErrors(_ => opening.Result.Discard());
        _activateEditTask = null;
    }

    private void ResetEdit()
    {
        EditRotation = Building.UnitRotation;
        EditGridBounds = Building.GetGridBounds(EditRotation);
    }

    /// <summary>Where the player wants the building now: under the pointer that drags it, or where a tap hits the land.</summary>
    private Vector2? FindTarget()
    {
        // Ask the detector in every frame, because it has to see the beginning of a tap.
        var isTapped = _taps.IsTapDetected();
        if (!IsDragging)
        {
            // Neither a tap on the building itself nor the second half of a double click on its price in the shop means the land there.
            if (!isTapped || IsDoubleClicked || World.Pointers.IsOverUi || IsUnderPointer) return null;
            _beginDragOffset = Vector3.Zero;
        }
        return GameInputModule.SingleTouchPosition;
    }

    /// <summary>Moves the camera after a building that is dragged to the edge of the screen.</summary>
    private void ScrollAtEdge(Vector2 point)
    {
        var half = World.Screen.Size / 2;
        // A high building can be grabbed by its roof, near the edge of the screen. Then the camera moves only when the pointer gets nearer
        // to the edge.
        var still = Vector2.Clamp(Vector2.Abs(GrabPoint - half) * 1.1f, half * _stillArea, half * 0.9f);
        var fromMiddle = Vector2.Abs(point - half);
        if (fromMiddle.X <= still.X && fromMiddle.Y <= still.Y) return;
        var way = CameraManager.ScreenToGround(point) - CameraManager.ScreenToGround(half);
        CameraManager.MainCamera!.Transform.Position += Vector3.Normalize(way) * ScrollStep;
    }

    /// <summary>Whether the left mouse button was released in this frame, outside the building, its name and its buttons.</summary>
    private bool IsTappedOutside()
    {
        if (!World.Input.WasReleased(MouseButton.Left)) return false;
        // A drag doesn't end the selection. A click does, even if the pointer moved during the press: a popup that the click opens waits
        // in the queue until no building is selected.
        if (World.Pointers.Current.HasLeftPress && !World.Pointers.HasClicked) return false;
        return World.Pointers.IsOverUi
            ? World.Pointers.Top.Object!.InParents<Popup>()
                is not (BuildingEditButtonsPopup or BuildingActionButtonsPopup or BuildingNamePopup or LevelUpPopup)
            : !IsUnderPointer;
    }

    /// <summary>
    /// Moves a near camera away from the building that is lifted. The building would otherwise fill the screen, and vanish as soon as the
    /// camera is inside.
    /// </summary>
    private void StepBack()
    {
        var roof = Building.Collider.Relief?.Max.Y ?? 0;
        if (CameraManager.MainCamera!.Transform.Position.Y >= LeastHeight * roof) return;
        var cameras = GameManager.Instance.Cameras;
        cameras.TransitionToView(Transform.Position, cameras.MainCameraSettings.DefaultViewDistance, StepBackTime, UpdateOffset);
    }

    /// <summary>Lets the pointer hold the building by the point where the button was pressed. The pointer may have moved since.</summary>
    private void Grab()
    {
        _beginDragPosition = Transform.Position;
        StepBack();
        UpdateOffset();
    }

    private void UpdateOffset() =>
        _beginDragOffset = (CameraManager.ScreenToGround(GrabPoint) - _beginDragPosition) with { Y = 0 };

    private void UpdatePosition(Vector2 point)
    {
        // While the camera steps back, even a resting pointer comes over other land. Only the player's hand may move the building.
        if (IsDragging && GameManager.Instance.Cameras.MainCameraState == CameraState.Transition) UpdateOffset();
        var position = CameraManager.ScreenToGround(point) - _beginDragOffset;
        var cell = Area.WorldToGrid(position);
        if (!Area.GridCells.IsInGridBounds(cell.X, cell.Y))
        {
            cell = Area.GridCells.FindClosestPointOnGrid(cell);
            position = Area.GridToWorld(cell) with { Y = Area.GridCells.GetCellHeight(cell.X, cell.Y) };
        }
        Transform.Position = position;
        UpdateGridPosition();
    }

    private void UpdateGridPosition()
    {
        var bounds = Building.GetGridBounds(EditRotation);
        if (_snapToGrid) Transform.Position = Area.GetWorldPosition(bounds);
        if (bounds == EditGridBounds) return;
        EditGridBounds = bounds;
        Highlight?.UpdateGrid();
    }

    /// <summary>
    /// Puts a new building on free land, if possible beside the paths, near the middle of the screen and where the player can see the
    /// building. If no land is free, the building stays where it is.
    /// </summary>
    private void SetOnFreeArea(Vector3 searchCenter)
    {
        var center = Area.WorldToGrid(CameraManager.ScreenToGround(World.Screen.Size / 2));
        var window = GridExtensions.CellsFrom(new(center.X - WindowWidth / 2, center.Y - WindowHeight / 2), WindowWidth, WindowHeight);
        var (width, height) = Building.GetGridSize(EditRotation);
        var places = Area.FindFreeAreas(width, height, searchCenter).OrderBy(Paving.IsUnder).ToList();
        if (places.Count == 0) return;
        Predicate<GridBounds>[] wishes =
        [
            place => IsNear(place) && IsGood(place), place => IsNear(place) && IsVisible(place), IsGood, IsVisible, IsLit, _ => true,
        ];
        // Disable the building's own collider during the search, or it would block the line of sight to the places behind it.
        Building.ChangeColliderActivity(false);
        EditGridBounds = places[wishes.Select(wish => places.FindIndex(wish)).First(found => found >= 0)];
        Building.ChangeColliderActivity(true);
        Transform.Position = Area.GetWorldPosition(EditGridBounds);

        bool IsNear(GridBounds place) => window.Contains((place.Min.X + place.Max.X) / 2, (place.Min.Y + place.Max.Y) / 2);
        bool IsLit(GridBounds place) => !Area.IsInMist(place);
        bool IsVisible(GridBounds place) => IsLit(place) && Area.IsInPlainSight(Area.GetWorldPosition(place));
        bool IsGood(GridBounds place) =>
            IsVisible(place) && !Area.HidesBuilding(Area.GetWorldPosition(place), Building.Collider.Relief?.Max.Y ?? 0);
    }
}
