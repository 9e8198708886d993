using Game.Localization;
using Moxa.Engine;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>Says that the building has reached its last level.</summary>
public sealed class BuildingUpgradeCongratulationSection : UiPanel<BuildingUpgradePopup>
{
    [SceneField] private LText _congratulationText = null!;

    /// <returns>Whether the section is shown.</returns>
    public bool Setup(Building building)
    {
        if (!building.IsMaxLevelReached) return false;
        Show();
        _congratulationText.SetTextReplacement("id_building", building.Item.TitleID);
        return true;
    }
}
