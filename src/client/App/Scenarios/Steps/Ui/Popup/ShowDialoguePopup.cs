/*
 * Plays dialogue messages in a popup that PopupStep loads, and opens only once the town or the
 * given screen is free for talk.
 */
using Game.App.Scenarios.Actors;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

/// <param name="screen">The screen over which the cats talk; null for the town.</param>
public sealed class ShowDialoguePopup(DialogueMessageContext[] message, string? screen = null) : PopupStep<MultiDialoguePopup>
{
    protected override bool HasRoom(IScenarioContext context) => screen is null ? StoryState.CanTalkInTown() : context.IsUncovered(screen);

    protected override void Open(MultiDialoguePopup popup, IScenarioContext context) => popup.Open(message);
    /// <summary>
    /// Runs when the step is stopped while the popup is open, in place of the base class's
    /// SimpleClose.
    /// </summary>
    protected override void Close(MultiDialoguePopup popup) => popup.CancelDialogue();
}
