namespace Shared.Platform.Scenarios;

internal sealed class EmptyStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Task.CompletedTask;
}

internal sealed class NeverStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Scenario.Never;
}

/// <summary>Does nothing. The debugger shows its message.</summary>
internal sealed class DebugStep(string message) : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Task.CompletedTask;
    public override string ToString() => message;
}

/// <summary>Waits for a time span. Stopping the context doesn't shorten it.</summary>
internal sealed class DelayStep(TimeSpan duration) : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => context.IsStopping ? Task.CompletedTask : Task.Delay(duration, context.Time);
}

internal sealed class ScenarioStep(Func<IScenarioContext, Task?> step) : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => context.IsStopping ? Task.CompletedTask : step(context) ?? Task.CompletedTask;
}

/// <summary>Waits until a slot holds a value.</summary>
public sealed class SlotPresent(string slot) : IScenarioStep
{
    public static IScenarioStep Wait(string slot) => new SlotPresent(slot);

    public Task Invoke(IScenarioContext context) => context.Storage.WaitForPresent(slot, context.StopToken);
}

/// <summary>Waits until a slot is empty.</summary>
public sealed class SlotAbsent(string slot) : IScenarioStep
{
    public static IScenarioStep Wait(string slot) => new SlotAbsent(slot);

    public Task Invoke(IScenarioContext context) => context.Storage.WaitForAbsent(slot, context.StopToken);
}

/// <summary>Runs steps one after another, until one fails. Each step is taken from the list only when its turn comes.</summary>
internal sealed class SequenceStep(params IEnumerable<IScenarioStep?> actions) : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        foreach (var step in actions)
        {
            if (context.IsStopping) return;
            if (step?.Invoke(context) is { } task) await task;
        }
    }
}

/// <summary>Runs steps at the same time, until all have ended.</summary>
internal sealed class ParallelStep(params IEnumerable<IScenarioStep?> actions) : IScenarioStep
{
    private readonly IScenarioStep[] _actions = [.. actions.OfType<IScenarioStep>()];

    public Task Invoke(IScenarioContext context) =>
        context.IsStopping ? Task.CompletedTask : ScenarioStepExtension.AllToEnd(_actions.StartAll(context));
}

/// <summary>
/// Runs steps at the same time, until the first one ends or fails. The others are stopped. Without steps, this never ends.
/// </summary>
internal sealed class RaceStep(params IEnumerable<IScenarioStep?> actions) : IScenarioStep
{
    private readonly IScenarioStep[] _actions = [.. actions.OfType<IScenarioStep>()];

    public async Task Invoke(IScenarioContext context)
    {
        if (context.IsStopping) return;
        var child = context.CreateChild();
        var branches = _actions.StartAll(child);
        await (branches.Length == 0 ? Scenario.Never : ScenarioStepExtension.FirstToEnd(branches));
        child.Stop();
    }
}

/// <summary>Waits until a slot holds a value, and runs a step until the slot is cleared.</summary>
internal sealed class SlotUsage(string slot, IScenarioStep exec) : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        var child = context.CreateChild();
        await child.Storage.WaitForPresent(slot, child.StopToken);
        // The slot may have been cleared again in the meantime.
        if (!child.IsStopping && child.Storage.GetValue(slot) is not null)
            await ScenarioStepExtension.FirstToEnd(child.Stopping, exec.Start(child), child.Storage.WaitForAbsent(slot, child.StopToken));
        child.Stop();
    }
}

/// <summary>Runs a step, unless the player has ever completed it.</summary>
internal sealed class PersistentStep(string name, IScenarioStep step) : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        if (context.IsStopping || context.Trace.IsMarked(name)) return;
        await step.Invoke(context);
        if (!context.IsStopping) context.Trace.Mark(name);      // If the step was stopped, the player has to see it again.
    }
}
