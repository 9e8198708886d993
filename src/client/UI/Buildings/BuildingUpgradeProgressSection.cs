/*
 * Shows a building's running construction in the upgrade popup and offers to end it at once for a
 * price. Setup takes the building's timer, fills the section and hands the button's action to the
 * caller. From then on OnFrame calls Refresh, which moves the bar and swaps the time for the ready
 * label once the timer completes. A click goes to TimerSpeedUp, whose success callback informs the
 * building and closes the popup.
 */
using Game.Assets;
using Game.Gameboard;
using Game.Localization;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Rewards;

namespace Game.UI.Buildings;

/// <summary>The progress of a construction, and the price for finishing it at once.</summary>
public sealed class BuildingUpgradeProgressSection : UiPanel<BuildingUpgradePopup>
{
    [SceneField] private Slider _progress = null!;
    [SceneField] private TimerLabel _timeLabel = null!;
    [SceneField] private SceneObject _readyLabel = null!;
    [SceneField] private Label? _experienceAmountLabel;
    [SceneField] private ButtonWithItemsView _finishButton = null!;

    private TimerSpeedUp _timerSpeedUp;
    /// <summary>The price that the button shows, or -1 if it hasn't been shown yet.</summary>
    private long _price;

    /// <returns>Whether the section is shown.</returns>
    public bool Setup(Building building, out Action? action)
    {
        action = null;
        var state = building.State;
        // A working building has no construction to show, so the caller gets false and a null
        // action.
        if (state.IsWorking) return false;
        action = HandleFinishButtonClick;
        (_timerSpeedUp, _price) = (new(state.Timer), -1);
        Show();
        _experienceAmountLabel?.Text = "+" + GetExperience(building).ToPlainText();
        _timeLabel.Setup(state.Timer);
        Refresh();
        return true;
    }

    public override void Refresh()
    {
        if (_timerSpeedUp.Timer is not { } timer) return;
        _progress.Value = timer.Progress;
        _timeLabel.Object.SetActive(!timer.IsCompleted);
        _readyLabel.SetActive(timer.IsCompleted);
        var price = _timerSpeedUp.GetCostAmount();
        // Refresh runs in every frame, but the button is set up again only for a new price. When
        // the cost drops from 12 to 11, it is rebuilt once, and the following frames stop here.
        if (price == _price) return;
        _price = price;
        // A cost of 0 or less appears as a localized text instead of a number.
        var amount = price > 0 ? price.ToPlainText() : LocalizationManager.Instance.Get(_timerSpeedUp.GetCostWithText().Text.TextID);
        _finishButton.Setup(new ButtonWithItemsView.Content().SetImage(timer.GameArea.Config.PremiumItem.Icon.Load()).SetAmount(amount));
    }

    protected override void OnFrame(float seconds) => Refresh();

    /// <summary>A first construction gives the reward of the building's current level, and an upgrade that of the next level.</summary>
    private static long GetExperience(Building building) => building.State.IsUnderInitialConstruction
        ? building.State.CurrentUpgrade.Reward?.GetGuarantee(building.GameArea, RewardType.Daily)
            .GetAmount(building.GameArea.Config.ExperienceItem) ?? 0
        : building.State.GetNextUpgradeExperienceReward();

    private void HandleFinishButtonClick() => _timerSpeedUp.Process(HandleSpeedUpSuccess, Popup.Leave);

    private void HandleSpeedUpSuccess()
    {
        // Without an object for the building, only the popup closes.
        Popup.BuildingUnit.GetObject()?.Interaction.ProcessConstructionCompleted();
        Popup.SimpleClose();
    }
}
