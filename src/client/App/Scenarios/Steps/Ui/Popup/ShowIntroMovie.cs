/*
 * Opens the intro movie without waiting for other popups, because HasRoom keeps its default of
 * true.
 */
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

public sealed class ShowIntroMovie : PopupStep<MovieIntroPopup>
{
    protected override void Open(MovieIntroPopup popup, IScenarioContext context) => popup.Open();
}
