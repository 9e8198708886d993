using Game.App.Scenarios.Actors;
using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

/// <summary>
/// Shows one speech bubble beside an actor, until the player closes it or its trigger ends. While another popup covers the actor, the
/// bubble is closed; afterwards it opens again.
/// </summary>
public sealed class ShowSpeechPopup(TutorPopupSettings settings, string targetName) : IScenarioStep
{
    public Task Invoke(IScenarioContext context)
    {
        var body = new StepBody(settings, targetName).While(() => context.IsUncovered(targetName));
        return (settings.Trigger is { } trigger ? body.Or(trigger) : body).Invoke(context);
    }

    private sealed class StepBody(TutorPopupSettings settings, string targetName) : PopupStep<SpeechPopup>
    {
        protected override bool HasRoom(IScenarioContext context) => context.IsUncovered(targetName);

        protected override void Open(SpeechPopup popup, IScenarioContext context)
        {
            // The actor may have left while the popup was loaded, or in the frame in which the previous bubble ended.
            if (context.GetValueOrDefault<SceneObject>(targetName) is { } actor) popup.Open(settings, actor.Anchor().Object);
        }
    }
}
