using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui.Popup;

/// <summary>Shows one speech bubble beside an actor, until the player closes it or its trigger ends.</summary>
public sealed class ShowSpeechPopup(TutorPopupSettings settings, string targetName) : IScenarioStep
{
    private readonly IScenarioStep _body =
        settings.Trigger is { } trigger ? new StepBody(settings, targetName).Or(trigger) : new StepBody(settings, targetName);

    public Task Invoke(IScenarioContext context) => _body.Invoke(context);

    private sealed class StepBody(TutorPopupSettings settings, string targetName) : PopupStep<SpeechPopup>
    {
        protected override void Open(SpeechPopup popup, IScenarioContext context)
        {
            // The actor may have left while the popup was loaded, or in the frame in which the bubble before ended.
            if (context.GetValueOrDefault<SceneObject>(targetName) is { } actor) popup.Open(settings, actor.Anchor().Object);
        }
    }
}
