/*
 * Fills a popup with a building's picture, title, description and metric rows. TryOpen waits for
 * the popup, stores the building and only then opens it, because OnOpen reads everything from that
 * stored building.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>Shows a building's description and the numbers of its current level.</summary>
[Popup(nameof(BuildingInfoPopup), PopupPriority.Common, false)]
public sealed class BuildingInfoPopup : Popup
{
    [SceneField] private LText _popupHeaderLabel = null!;
    [SceneField] private Image _buildingIcon = null!;
    [SceneField] private LText _descriptionText = null!;
    [SceneField] private RectTransform _metricsContent = null!;
    [SceneField] private BuildingMetric _metricTemplate = null!;

    private Building _buildingUnit = null!;

    public static async Task<BuildingInfoPopup> TryOpen(Building buildingUnit, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuildingInfoPopup>(UIManager.Layers.Ui, force);
        popup._buildingUnit = buildingUnit;
        popup.Open();
        return popup;
    }

    public override void DebugOpen()
    {
        // Without a food factory the first building is shown, so the area must have at least one.
        _buildingUnit = GameManager.GameArea.Buildings.FoodFactory ?? GameManager.GameArea.Buildings.First();
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        var item = _buildingUnit.Item;
        _buildingIcon.Show(_buildingUnit.GetPicture());
        _popupHeaderLabel.ChangeTextId(item.TitleID);
        _descriptionText.ChangeTextId(item.DescriptionID);
        // With info set, a row shows only the current value, not an upgrade's gain. Ruins keep
        // just the Level row: of level and capacity, only the level stays.
        var rows = BuildingMetric.RowsOf(_buildingUnit, info: true)
            .Where(row => !_buildingUnit.State.IsRuins || row.State.Name == BuildingUpgradeMetrics.MetricName.Level);
        _metricsContent.SetupItems([.. rows], _metricTemplate);
    }
}
