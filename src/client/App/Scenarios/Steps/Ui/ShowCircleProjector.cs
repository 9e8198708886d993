using Game.App.Scenarios.Steps.Ui.Popup;
using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Puts a round spotlight on an actor, if it is present.</summary>
public sealed class ShowCircleProjector(string targetName, bool blockInteraction) : PopupStep<TutorProjectorPopup>
{
    protected override void Open(TutorProjectorPopup popup, IScenarioContext context)
    {
        if (context.GetValueOrDefault<SceneObject>(targetName) is { } target) popup.Open(target, blockInteraction);
    }
}
