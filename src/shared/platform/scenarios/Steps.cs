namespace Shared.Platform.Scenarios;

internal sealed class EmptyStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Task.CompletedTask;
}

internal sealed class NeverStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Scenario.Never;
}

/// <summary>Does nothing; its message is there to be found while debugging.</summary>
internal sealed class DebugStep(string message) : IScenarioStep
{
    public Task Invoke(IScenarioContext context) => Task.CompletedTask;
    public override string ToString() => message;
}

/// <summary>Stopping the context doesn't shorten the delay.</summary>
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

/// <summary>One after another; the first that fails ends it. Each step is taken from the list only when its turn comes.</summary>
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

/// <summary>All at once, until the last has ended.</summary>
internal sealed class ParallelStep(params IEnumerable<IScenarioStep?> actions) : IScenarioStep
{
    private readonly IScenarioStep[] _actions = [.. actions.OfType<IScenarioStep>()];

    public Task Invoke(IScenarioContext context) =>
        context.IsStopping ? Task.CompletedTask : ScenarioStepExtension.AllToEnd(_actions.StartAll(context));
}

/// <summary>All at once, until the first has ended, however it did; the others are stopped. A race of nothing never ends.</summary>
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

/// <summary>Waits for a slot to hold a value and runs a step until that is taken away.</summary>
internal sealed class SlotUsage(string slot, IScenarioStep exec) : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        var child = context.CreateChild();
        await child.Storage.WaitForPresent(slot, child.StopToken);
        // The value may have come and gone before this step heard of it.
        if (!child.IsStopping && child.Storage.GetValue(slot) is not null)
            await ScenarioStepExtension.FirstToEnd(child.Stopping, exec.Start(child), child.Storage.WaitForAbsent(slot, child.StopToken));
        child.Stop();
    }
}

/// <summary>Runs a step until it has been completed once in the player's life.</summary>
internal sealed class PersistentStep(string name, IScenarioStep step) : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        if (context.IsStopping || context.Trace.IsMarked(name)) return;
        await step.Invoke(context);
        if (!context.IsStopping) context.Trace.Mark(name);      // A step that was stopped has to be seen again.
    }
}
