using System.Runtime.ExceptionServices;
using Game.App.Scenarios.Steps;
using Game.App.Scenarios.Steps.Camera;
using Game.App.Scenarios.Steps.Ui;
using Game.App.Scenarios.Steps.Ui.Popup;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Actors;

// The building blocks of the scripts. They only create steps: nothing runs before the chain is invoked.
public static partial class ScenarioExtensions
{
    /// <summary>Lets the object with this full name become an actor, and returns the name.</summary>
    public static string Hired(string actor)
    {
        ScenarioActor.HireActor(actor);
        return actor;
    }

    public static IScenarioStep Appears(string actor) => Scenario.Present(Hired(actor));
    public static IScenarioStep IsGone(string actor) => Scenario.Absent(Hired(actor));
    public static IScenarioStep When(Func<bool> holds) => new Condition(holds);

    /// <summary>Keeps the camera on the actor from when it is present until it leaves.</summary>
    public static IScenarioStep FixCamera(string actor) => new CameraFollow(actor).WithSlot(Hired(actor));

    /// <summary>
    /// Keeps the camera on the actor until it leaves, but no longer than these seconds. The player can't click meanwhile.
    /// </summary>
    public static IScenarioStep Follow(string actor, int seconds) => FixCamera(actor).OrWait(seconds);

    public static ITutorialSpeechBuilder Speech(string actor) => new TutorialSpeech(Hired(actor));

    /// <summary>Shows a dialogue in the town, as soon as no popup is in the way.</summary>
    public static IScenarioStep DialogueCustom(params DialogueMessageContext[] messages) => new ShowDialoguePopup(messages);
    public static IScenarioStep Dialogue(params DialogueMessageContext[] messages) => DialogueCustom(messages);

    /// <summary>Shows a dialogue over a screen, such as the HUD of a hunt.</summary>
    public static IScenarioStep DialogueOn(string screen, params DialogueMessageContext[] messages) =>
        new ShowDialoguePopup(messages, Hired(screen));

    public static bool IsPresent(this IScenarioContext context, string slot) => context.Storage.GetValue(slot) is not null;

    extension(IScenarioStep step)
    {
        public IScenarioStep OrWait(double seconds) => step.Or(new BlockInput(seconds));
        public IScenarioStep ThenWait(double seconds) => step.Then(new BlockInput(seconds));
        public IScenarioStep ThenDialogue(params DialogueMessageContext[] messages) => step.Then(DialogueCustom(messages));

        /// <summary>Runs the step whenever the actor is present and no screen covers the town, and stops it when that changes.</summary>
        public IScenarioStep WhenOnArea(string anchorActor) => step.Cycle()
            .ActivateOn(AreaAvailability.Clear, Scenario.Present(anchorActor))
            .DeactivateOn(AreaAvailability.Dirty, Scenario.Absent(anchorActor));

        /// <summary>Runs the step while the condition is true, and again each time it becomes true.</summary>
        public IScenarioStep While(Func<bool> holds) => step.Cycle().ActivateOn(When(holds)).DeactivateOn(When(() => !holds()));

        /// <summary>Skips the step if the condition is false when the step would begin.</summary>
        public IScenarioStep If(Func<IScenarioContext, bool> holds) =>
            Scenario.Step(context => holds(context) ? step.Invoke(context) : null);

        /// <summary>Repeats the step until an enclosing step ends.</summary>
        public IScenarioStep Forever() => step.RepeatUntil(_ => false);

        /// <summary>Stops the step as soon as the condition is true, and skips the step if the condition is true already.</summary>
        public IScenarioStep Unless(Func<bool> isDone) => step.UnlessFirst(When(isDone)).If(_ => !isDone());

        /// <summary>
        /// Repeats the step until the condition is true. Unlike Until, this never stops a run early, and it fails when a run fails.
        /// </summary>
        public IScenarioStep RepeatUntil(Func<IScenarioContext, bool> isDone) => Scenario.Step(async context =>
        {
            while (!context.IsStopping && !isDone(context))
            {
                await step.Invoke(context);
                if (!context.IsStopping && !isDone(context)) await Task.Yield();
            }
        });

        /// <summary>Repeats the step until the mark is set. For steps that may end without setting it, as when a screen opens.</summary>
        public IScenarioStep RepeatUntilMarked(string mark) => step.RepeatUntil(context => context.Trace.IsMarked(mark));

        /// <summary>
        /// Runs both steps until one of them ends. Unlike Or, this fails if the first step fails, so that no enclosing step is marked as
        /// done.
        /// </summary>
        public IScenarioStep UnlessFirst(IScenarioStep other) => Scenario.Step(async context =>
        {
            ExceptionDispatchInfo? failure = null;
            await Scenario.Step(Watch).Or(other).Invoke(context);
            failure?.Throw();

            async Task Watch(IScenarioContext branch)
            {
                try { await step.Invoke(branch); }
                catch (Exception e) when (!branch.IsStopping) { failure = ExceptionDispatchInfo.Capture(e); }
            }
        });
    }
}
