/*
 * Passes two text ids to the popup, while PopupStep loads it, awaits its end and closes it on a
 * stop.
 */
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

public sealed class ShowTutorialInfoPopup(string textId, string? buttonTextId) : PopupStep<TutorialInfoPopup>
{
    protected override void Open(TutorialInfoPopup popup, IScenarioContext context) => popup.Open(textId, buttonTextId);
}
