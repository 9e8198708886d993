using System.Numerics;
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.UI.Buildings;

/// <summary>The name over a building that is selected or being placed, with arrows that select other buildings of the same kind.</summary>
[Popup(nameof(BuildingNamePopup))]
public sealed class BuildingNamePopup : GamePopup
{
    /// <summary>Decorations whose names share this many first letters are of the same kind.</summary>
    private const int KindLength = 4;
    /// <summary>How far the largest buttons of the HUD, with their counters, reach into the screen from the side.</summary>
    private const float HudSide = 208;

    private readonly List<Building> _similarBuildingUnits = [];
    private BuildingObject _buildingObject = null!;
    /// <summary>Whether the building is being placed. The buttons for the placement then stand between the building and its name.</summary>
    private bool _isInHand;

    [SceneField] private RectTransform _plate = null!;
    [SceneField] private LText _buildingNameLabel = null!;
    [SceneField] private LText _buildingLevelLabel = null!;
    [SceneField] private SceneObject _leftArrow = null!;
    [SceneField] private SceneObject _rightArrow = null!;

    private bool HasArrows => _similarBuildingUnits.Count > 1;
    private bool HasLevelLabel => _buildingObject is { Unit.State.Level: > 0, Item.ItemCategory: not ItemCategory.Decoration };

    public static async Task TryOpen(BuildingObject buildingObject)
    {
        var popup = await UIManager.Layers.World.GetPopup<BuildingNamePopup>();
        // The selection may have ended while the popup was loading.
        if (buildingObject is not { IsAlive: true, Interaction: { IsSelected: true } or { IsEditable: true } }) return;
        (popup._buildingObject, popup._isInHand) = (buildingObject, buildingObject.Interaction.IsEditable);
        popup.Open(buildingObject.Object);
    }

    public static void TryClose() => GameManager.Instance.UI.FindOpenedPopup<BuildingNamePopup>()?.SimpleClose();

    public static IEnumerable<Building> GetSimilarBuildings(Building selected) => selected.Item.ItemCategory switch
    {
        ItemCategory.Decoration => GameManager.GameArea.GetDecoration(selected.Item.Name[..KindLength]),
        ItemCategory.CatHouse => GameManager.GameArea.Buildings.CatHouses.Where(building => !building.IsBlocked),
        _ => [],
    };

    public void HandleLeftArrow() => Select(-1);
    public void HandleRightArrow() => Select(+1);

    protected override void OnOpen(bool isReopening)
    {
        base.OnOpen(isReopening);
        _similarBuildingUnits.Clear();
        // While a building is being placed, the list stays empty, so there are no arrows to similar buildings.
        if (!_isInHand && _buildingObject.Unit is { } unit) _similarBuildingUnits.AddRange(GetSimilarBuildings(unit));
        _buildingNameLabel.ChangeTextId(_buildingObject.Item.TitleID);
        _buildingLevelLabel.Object.SetActive(HasLevelLabel);
        if (HasLevelLabel) _buildingLevelLabel.SetTextReplacement("0", _buildingObject.Unit!.State.Level);
        // Both arrows have the same picture, which points to the right.
        _leftArrow.Transform.LocalScale = new(-1, 1, 1);
        _leftArrow.SetActive(HasArrows);
        _rightArrow.SetActive(HasArrows);
    }

    protected override void UpdatePosition()
    {
        // While a building is being placed, its name is shown even if the building is off the screen.
        _plate.Object.SetActive(_isInHand || _buildingObject is { IsAlive: true, IsInPicture: true });
        base.UpdatePosition();
    }

    protected override Vector2 FindRoom(Vector2 target)
    {
        var place = BuildingEditButtonsPopup.KeepOnScreen(World.Canvases, target);
        // While a building is being placed, the HUD's buttons are hidden.
        var side = _isInHand ? 0 : HudSide;
        var edge = MathF.Max(0, (World.Canvases.Size.X - _plate.Size.X * Transform.LocalScale.X) / 2 - side);
        place.X = Math.Clamp(place.X, -edge, edge);
        return _isInHand ? place + new Vector2(0, BuildingEditButtonsPopup.Height) : place;
    }

    private void Select(int direction)
    {
        if (HasArrows) GetBuilding(direction).SelectBuilding();
    }

    private BuildingObject? GetBuilding(int direction)
    {
        var count = _similarBuildingUnits.Count;
        return _similarBuildingUnits[(_similarBuildingUnits.IndexOf(_buildingObject.Unit!) + direction + count) % count].GetObject();
    }
}
