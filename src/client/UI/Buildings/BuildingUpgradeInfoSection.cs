using Game.Assets;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>The building's picture, and its numbers beside those of the next level.</summary>
public sealed class BuildingUpgradeInfoSection : UiPanel<BuildingUpgradePopup>
{
    [SceneField] private Image _buildingIcon = null!;
    [SceneField] private RectTransform _metricsContent = null!;
    [SceneField] private BuildingMetric _metricTemplate = null!;

    public void Setup(Building building)
    {
        // A first construction builds the level that the building has already, and adds nothing to it.
        var rows = BuildingMetric.RowsOf(building, info: building.State.IsUnderInitialConstruction).ToList();
        if (rows.Count == 0) return;
        Show();
        _buildingIcon.Show(building.GetPicture());
        _metricsContent.SetupItems(rows, _metricTemplate);
    }
}
