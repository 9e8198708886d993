/*
 * Pairs a reading of IsAreaAvailable with the UI manager's event for the change to that value, and
 * leaves the waiting to AbstractEventTrigger. The two shared steps hold no state of their own:
 * they take the UI manager from the context on each call.
 */
using Game.App.Scenarios.Actors;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary><see cref="Clear"/> waits until no screen covers the town, and <see cref="Dirty"/> waits until one does.</summary>
public static class AreaAvailability
{
    public static IScenarioStep Clear { get; } = new Available();
    public static IScenarioStep Dirty { get; } = new NotAvailable();

    public sealed class Available : AbstractEventTrigger
    {
        protected override bool CheckEvent(IScenarioContext context) => context.GetUiManager().IsAreaAvailable;

        protected override Event GetEvent(IScenarioContext context)
        {
            // Both lambdas capture this one manager, so a handler is removed from the same object
            // to which it was added.
            var ui = context.GetUiManager();
            return new(handler => ui.AreaAvailable += handler, handler => ui.AreaAvailable -= handler);
        }
    }

    public sealed class NotAvailable : AbstractEventTrigger
    {
        protected override bool CheckEvent(IScenarioContext context) => !context.GetUiManager().IsAreaAvailable;

        protected override Event GetEvent(IScenarioContext context)
        {
            var ui = context.GetUiManager();
            return new(handler => ui.AreaNotAvailable += handler, handler => ui.AreaNotAvailable -= handler);
        }
    }
}
