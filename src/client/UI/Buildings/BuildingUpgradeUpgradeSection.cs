/*
 * Presents the building's next level and returns the handler that buys it. A click compares the
 * price with the inventory: if it is covered, BeginUpgrade runs at once, otherwise a popup about
 * the missing resources receives BeginUpgrade as a callback. BeginUpgrade sends the upgrade to the
 * state processor, and only after a result does it report to analytics and leave the popup.
 */
using Game.Analytics;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>The offer of the next level: its price, how long it takes and the experience it brings.</summary>
public sealed class BuildingUpgradeUpgradeSection : UiPanel<BuildingUpgradePopup>
{
    public const string UpgradeButtonId = "ui.bupgrade.b.upgrade", RestoreButtonId = "ui.bupgrade.b.restore";
    private const string UpgradeCostId = "ui.bupgrade.l.costupgrade", RestoreCostId = "ui.bupgrade.l.costrestore";

    [SceneField] private LText _costLabel = null!;
    [SceneField] private RectTransform _content = null!;
    [SceneField] private BuildingUpgradeResource _costTemplate = null!;
    [SceneField] private Label _timeLabel = null!;
    [SceneField] private Label _experienceLabel = null!;
    [SceneField] private LText _buttonLabel = null!;

    /// <returns>What the main button does.</returns>
    public Action Setup(Building building)
    {
        var (state, next) = (building.State, building.State.NextUpgrade!);
        Show();
        _costLabel.ChangeTextId(state.IsRuins ? RestoreCostId : UpgradeCostId);
        // Drops entries without an item, which BuildingUpgradeResource couldn't draw, and those
        // with no amount. A price of 100 of one item and 0 of another gives one cell, and a null
        // price gives none.
        var cells = next.Price?.Where(entry => entry is { Item: not null, Amount: > 0 }).ToList() ?? [];
        _content.SetupItems(cells, _costTemplate);
        // ConstructionDuration counts seconds, so 90 is passed on as one and a half minutes.
        _timeLabel.Text = TimeSpan.FromSeconds(next.ConstructionDuration).ToUserFrendlyString();
        _buttonLabel.ChangeTextId(state.IsRuins ? RestoreButtonId : UpgradeButtonId);
        _experienceLabel.Text = "+" + state.GetNextUpgradeExperienceReward().ToPlainText();
        return HandleUpgradePressed;
    }

    private void HandleUpgradePressed()
    {
        // Reads the price at the time of the click from the popup's building, not from the values
        // that Setup displayed.
        var price = Popup.BuildingUnit.State.NextUpgrade!.Price;
        if (GameManager.GameArea.Inventory.ContainsItemsArray(price)) BeginUpgrade();
        else NotEnoughResourcesPopup.TryOpenVoid(new(price!, BeginUpgrade, Popup.Leave), force: false);
    }

    private Task BeginUpgrade()
    {
        // A null result means no upgrade to report, so the popup stays open and nothing is
        // tracked.
        if (GameManager.Instance.StateProcessor.Update(new BuildingState.Upgrade(Popup.BuildingUnit)) is null) return Task.CompletedTask;
        AnalyticsHub.Instance?.SetUserProperties();
        AnalyticsTracker.TrackBuildingUpgrade(Popup.BuildingUnit);
        return Popup.Leave();
    }
}
