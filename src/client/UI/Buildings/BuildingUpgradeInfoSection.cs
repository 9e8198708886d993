using Game.Assets;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>Shows how the building will look, and its numbers at the current and at the next level.</summary>
public sealed class BuildingUpgradeInfoSection : UiPanel<BuildingUpgradePopup>
{
    [SceneField] private Image _buildingIcon = null!;
    [SceneField] private RectTransform _metricsContent = null!;
    [SceneField] private BuildingMetric _metricTemplate = null!;

    public void Setup(Building building)
    {
        // A first construction doesn't raise the building's level, so there are no numbers to compare.
        var isFirst = building.State.IsUnderInitialConstruction;
        var rows = BuildingMetric.RowsOf(building, info: isFirst).ToList();
        if (rows.Count == 0) return;
        Show();
        var upgrade = isFirst ? null : building.State.NextUpgrade;
        _buildingIcon.Show(building.Item.GetPicture((upgrade ?? building.State.CurrentUpgrade).Level));
        _metricsContent.SetupItems(rows, _metricTemplate);
    }
}
