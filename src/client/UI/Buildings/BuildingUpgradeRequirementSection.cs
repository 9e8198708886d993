/*
 * Checks the requirements of the building's next level and shows one that fails, or returns false
 * if all are met. For a missing building, Setup also keeps its model and hands out an action,
 * which closes the popup and then goes to that building.
 */
using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Game.UI.Buildings;

/// <summary>The first requirement of the next level that isn't met yet. If it is another building, a button leads there.</summary>
public sealed class BuildingUpgradeRequirementSection : UiPanel<BuildingUpgradePopup>
{
    private const string RequirementValueId = "ui.bupgrade.v.requirement";

    [SceneField] private LText _requirementLabel = null!;
    [SceneField] private Image _requiredIcon = null!;
    [SceneField] private SceneObject _goButton = null!;

    private BuildingItem? _requiredBuildingModel;

    /// <returns>Whether the section is shown.</returns>
    public bool Setup(Building building, out Action? action)
    {
        action = null;
        var result = new RequirementResult();
        // The building must have a next level here, because NextUpgrade is used without a null
        // check.
        building.GameArea.CheckRequirements(building.State.NextUpgrade!.Requirements, result: result);
        if (result.IsRequirementsSuccess) return false;
        var (requirement, text) = result.GetError();
        // Clears the model of an earlier Setup, which would otherwise lend its icon to a
        // requirement that isn't a building.
        _requiredBuildingModel = null;
        if (requirement is HaveBuildingRequirement other)
        {
            _requiredBuildingModel = other.BuildingModel;
            text = TextParams.Format(RequirementValueId, "id_building", other.BuildingModel.TitleID, "level", other.BuildingLevel);
            action = HandleGoButtonClick;
        }
        Show();
        _requirementLabel.SetTextParams(text);
        _requiredIcon.Show(_requiredBuildingModel?.Icon.Load());
        // The action is set only for a missing building, so the icon and the button appear
        // together or not at all.
        _requiredIcon.Object.SetActive(action is not null);
        _goButton.SetActive(action is not null);
        return true;
    }

    private void HandleGoButtonClick() => Go(_requiredBuildingModel).HandleErrors();

    private async Task Go(BuildingItem? model)
    {
        // Waits for the popup to leave before the move to the other building begins.
        await Popup.Leave();
        model.Go(lowerLevel: false);
    }
}
