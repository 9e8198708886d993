using Game.Localization;
using Game.Managers;
using Game.UI.Dialogs;
using Game.UI.Main;
using Moxa.Engine;
using Shared.Assets;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>
/// Shows what a building's next level adds, and either its price, the progress of its construction or what it still requires.
/// </summary>
[Popup(nameof(BuildingUpgradePopup), PopupPriority.Common, false,
    nameof(InfoPopup), nameof(NotEnoughResourcesPopup), nameof(SuggestUpgradeBuildingPopup))]
public sealed class BuildingUpgradePopup : Popup
{
    private const string UpgradeMaxedOutId = "ui.bupgrade.h.max";
    private const string CannotUpgradeId = "ui.bupgrade.h.cannotupgrade", CannotRestoreId = "ui.bupgrade.h.cannotrestore";
    private const string UpgradeId = "ui.bupgrade.h.upgrade", RestoreId = "ui.bupgrade.h.restore";
    private const string FinishUpgradeId = "ui.bupgrade.h.finishupgrade", FinishRestoreId = "ui.bupgrade.h.finishrestore";

    [SceneField] private LText _popupHeaderLabel = null!;
    /// <summary>The building's description, shown when there are no unlocks to list.</summary>
    [SceneField] private LText _descriptionText = null!;
    [SceneField] private BuildingUpgradeInfoSection _infoSection = null!;
    [SceneField] private BuildingUpgradeCongratulationSection _congratulationSection = null!;
    [SceneField] private BuildingUpgradeUnlockSection _unlockSection = null!;
    [SceneField] private BuildingUpgradeRequirementSection _requirementSection = null!;
    [SceneField] private BuildingUpgradeProgressSection _progressSection = null!;
    [SceneField] private BuildingUpgradeUpgradeSection _upgradeSection = null!;

    private Action? _action;

    public Building BuildingUnit { get; private set; } = null!;

    public static async Task<BuildingUpgradePopup> TryOpen(Building buildingUnit)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuildingUpgradePopup>(UIManager.Layers.Ui);
        popup.BuildingUnit = buildingUnit;
        popup.Open();
        return popup;
    }

    public void HandleButtonClick() => _action?.Invoke();

    /// <summary>Closes the popup on the way to another screen, without reopening the previous one.</summary>
    public Task Leave()
    {
        Closed = null;
        return Close();
    }

    public override void DebugOpen()
    {
        var buildings = GameManager.GameArea.Buildings;
        BuildingUnit = buildings.Where(building => !building.IsMaxLevelReached)
            .FirstOrDefault(building => building.CanUpgradeBuilding().IsRequirementsSuccess, buildings.First());
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        _infoSection.Hide();
        _unlockSection.Hide();
        _infoSection.Setup(BuildingUnit);
        if (!BuildingUnit.IsMaxLevelReached) _unlockSection.Setup(BuildingUnit);
        _descriptionText.Object.SetActive(!_unlockSection.IsShown);
        _descriptionText.ChangeTextId(BuildingUnit.Item.DescriptionID);
        ShowOutcome();
    }

    // The player may get a new town level while the popup is open, and can then pay more or fulfil the requirement.
    protected override void OnTownChanged() => ShowOutcome();

    /// <summary>Shows one of the four sections at the bottom, and the header that belongs to it.</summary>
    private void ShowOutcome()
    {
        _action = null;
        var (shown, header) = SetupOutcome();
        UiPanel<BuildingUpgradePopup>[] sections = [_congratulationSection, _requirementSection, _progressSection, _upgradeSection];
        foreach (var section in sections) if (section != shown) section.Hide();
        var level = BuildingUnit.State.NextUpgrade?.Level;
        _popupHeaderLabel.SetTextParams(TextParams.Format(header, "id_building", BuildingUnit.Item.TitleID, "level", level));
    }

    /// <returns>The section that is shown, and the id of its header's text.</returns>
    private (UiPanel<BuildingUpgradePopup> Section, string Header) SetupOutcome()
    {
        var isRuins = BuildingUnit.State.IsRuins;
        if (_congratulationSection.Setup(BuildingUnit)) return (_congratulationSection, UpgradeMaxedOutId);
        if (_progressSection.Setup(BuildingUnit, out _action)) return (_progressSection, isRuins ? FinishRestoreId : FinishUpgradeId);
        if (_requirementSection.Setup(BuildingUnit, out _action)) return (_requirementSection, isRuins ? CannotRestoreId : CannotUpgradeId);
        _action = _upgradeSection.Setup(BuildingUnit);
        return (_upgradeSection, isRuins ? RestoreId : UpgradeId);
    }
}
