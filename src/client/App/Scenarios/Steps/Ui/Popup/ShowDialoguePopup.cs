using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

public sealed class ShowDialoguePopup(DialogueMessageContext[] message) : PopupStep<MultiDialoguePopup>
{
    protected override void Open(MultiDialoguePopup popup, IScenarioContext context) => popup.Open(message);
    protected override void Close(MultiDialoguePopup popup) => popup.CancelDialogue();
}
