using Game.Gameboard.Cats;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Shared.Assets;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace Game.Gameboard;

/// <summary>The building that is selected or moved, and the cat that the camera follows.</summary>
public sealed partial class GameAreaObject
{
    /// <summary>Seconds in which the camera moves to a building.</summary>
    private const float TimeToSelected = 0.2f, TimeToNew = 0.3f;

    private static readonly int _interactiveLayer = Layers.Number("Interactive");
    private static readonly int _ignoreRaycastLayer = Layers.Number("Ignore Raycast");

    private BuildingActionButtonsPopup? _actionButtons;

    public BuildingObject? SelectedBuilding { get; private set; }

    /// <summary>The building that the player moves, or the preview of a new one.</summary>
    public BuildingObject? EditableBuilding { get; private set; }

    public CatObject? SelectedCat { get; private set; }
    public CatObject? LastSelectedCat { get; private set; }

    public void SelectBuilding(BuildingObject buildingObject)
    {
        StopSelection();
        GameManager.Instance.Cameras.TransitionToPosition(buildingObject.Transform.Position, TimeToSelected);
        if (buildingObject.Unit is { IsBlocked: true })
        {
            FlyingTextPopup.OpenPopup(TextParams.Format("ui.binfo.unlock"));
            return;
        }
        SelectedBuilding = buildingObject;
        ShowActionButtons(buildingObject).HandleErrors();
    }

    public void StopSelection()
    {
        SelectedBuilding = null;
        GameManager.Instance.UI.Queue.Withdraw(typeof(BuildingActionButtonsPopup));
        _actionButtons?.SimpleClose();
        _actionButtons = null;
    }

    /// <summary>Lets the player move a building.</summary>
    public void MoveBuilding(BuildingObject building, bool animateGridAppearing)
    {
        if (building == EditableBuilding) return;
        UIManager.Layers.World.DisableRaycast();
        StopSelection();
        EditableBuilding = building;
        building.IsNavMeshObstacleEnabled = false;
        UpdateGridState(excludeEditBuilding: true);
        GridMesh.CreateMesh(GridCells, building.Unit is null ? null : building.UnitBounds);
        GridMesh.Show(animateGridAppearing);
        building.Interaction.Highlight?.Begin(edit: true);
        foreach (var other in _buildings) if (other != building) other.Transform.ChangeLayersRecursively(_ignoreRaycastLayer);
        building.Interaction.StartMove();
        BuildingEditButtonsPopup.TryOpen(building).HandleErrors();
    }

    /// <summary>Ends moving the building. If it wasn't put down, it goes back to its place.</summary>
    /// <param name="selectedObject">
    /// The building that takes up the cells now, such as the bought one in place of its preview. If null, this is the moved building.
    /// </param>
    public void StopMoving(BuildingObject? selectedObject)
    {
        if (EditableBuilding is not { } building) return;
        EditableBuilding = null;
        GridMesh.Hide(animate: true);
        building.Interaction.StopMove();
        building.Interaction.Highlight?.Finish();
        building.IsNavMeshObstacleEnabled = true;
        UpdateGridState(excludeEditBuilding: false);
        foreach (var other in _buildings) other.Transform.ChangeLayersRecursively(_interactiveLayer);
        UIManager.Layers.World.EnableRaycast();
        if (selectedObject is { Unit: null }) return;
        foreach (var cat in _cats.Values) cat.HandleExitBuildingEditMode(selectedObject ?? building);
    }

    /// <summary>Lets the player look for a place for a building from the shop.</summary>
    public BuildingObject? BuyNewBuilding(BuildingItem buildingItem)
    {
        if (BoardObjectExtention.InstantiateAndGetComponent<BuildingObject>(buildingItem.Prefab, null, buildingItem.Name) is not { } preview)
            return null;
        preview.Transform.Position = CameraManager.ScreenToGround(World.Screen.Size / 2);
        preview.Setup(this, buildingItem);
        if (buildingItem.ItemCategory == ItemCategory.Decoration)
            SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.SetupDecoration, preview.Transform);
        GameManager.Instance.Cameras.TransitionToPosition(preview.Transform.Position, TimeToNew);
        MoveBuilding(preview, animateGridAppearing: false);
        return preview;
    }

    /// <summary>Updates which cells are occupied by buildings.</summary>
    /// <param name="excludeEditBuilding">Whether to leave out the building that the player moves.</param>
    public void UpdateGridState(bool excludeEditBuilding)
    {
        GridCells.ResetCellState(CellState.Occupied);
        foreach (var building in _buildings)
            if (!excludeEditBuilding || building != EditableBuilding) GridCells.SetCellState(building.UnitBounds, CellState.Occupied, true);
    }

    public bool IsCatSelected(CatObject cat) => SelectedCat == cat;

    /// <summary>Lets the camera follow a cat. If it already does, it stops following, and the cat's card opens.</summary>
    public void TryToFollowCat(CatObject cat)
    {
        if (cat != SelectedCat)
        {
            FollowCat(cat);
            return;
        }
        GameManager.Instance.Cameras.StopFollowingTarget();
        CatViewPopup.TryToOpen(cat.Unit.Data.GetCatStatusInfo());
    }

    /// <summary>Follows a cat that the game has chosen, and never opens its card.</summary>
    public void FollowCat(CatObject cat)
    {
        var cameras = GameManager.Instance.Cameras;
        // Don't take the camera from a dialog or the story, during which a new cat may come out of its house.
        if (cat != SelectedCat && cameras.MainCameraState is CameraState.UserControl or CameraState.Follow)
            cameras.FollowTarget(cat.Transform);
    }

    /// <summary>
    /// Moves the camera to a cat, and then follows the cat. Following alone could leave the cat at the edge of the screen, behind a tree
    /// or the HUD.
    /// </summary>
    public void FindCat(CatObject cat) =>
        GameManager.Instance.Cameras.TransitionToPosition(cat.Transform.Position, TimeToSelected, () => FollowCat(cat));

    private async Task ShowActionButtons(BuildingObject building)
    {
        try
        {
            var buttons = await BuildingActionButtonsPopup.TryOpen(building);
            if (SelectedBuilding == building) _actionButtons = buttons;
            else buttons.SimpleClose();
        }
        catch (PopupDiscardedException)
        {
            // The selection ended before the buttons could open, or another screen has replaced them in the queue.
            if (SelectedBuilding == building) SelectedBuilding = null;
        }
    }

    private void HandleFollowStarted(Transform target) => SelectedCat = LastSelectedCat = target.Object.Get<CatObject>();
    private void HandleFollowStopped(Transform target) => SelectedCat = null;
}
