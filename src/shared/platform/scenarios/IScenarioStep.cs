using Shared.Platform.Logger;

namespace Shared.Platform.Scenarios;

/// <summary>
/// One part of a scenario, or a whole one. A step is only a description: it may be invoked any number of times, also at once.
/// </summary>
public interface IScenarioStep
{
    /// <returns>Ends with the step. That the context stops ends a step, but isn't a failure.</returns>
    Task Invoke(IScenarioContext context);
}

internal static class ScenarioStepExtension
{
    /// <summary>Invokes a step beside others; what it throws at once is a failure like any other.</summary>
    /// <returns>None for a step that gives no task.</returns>
    public static Task? Start(this IScenarioStep step, IScenarioContext context)
    {
        try { return step.Invoke(context); }
        catch (Exception e) { return Task.FromException(e); }
    }

    /// <summary>Invokes the steps in order. Those that give no task are left out.</summary>
    public static Task[] StartAll(this IEnumerable<IScenarioStep> steps, IScenarioContext context) =>
        [.. steps.Select(step => step.Start(context)).OfType<Task>()];

    /// <summary>Waits for the first to end, even with a failure, which is logged here as nothing else reports it.</summary>
    public static async Task FirstToEnd(params Task?[] tasks)
    {
        var first = await Task.WhenAny(tasks.Select(OnThisThread).ToArray());
        if (first.IsFaulted) Log.Error(first.Exception);
    }

    public static Task AllToEnd(Task[] tasks) => Task.WhenAll(tasks.Select(OnThisThread).ToArray());

    /// <summary>
    /// WhenAny and WhenAll hear of a task that continues asynchronously through the thread pool: late, and out of order.
    /// An await hears of it through the main thread's queue.
    /// </summary>
    private static async Task OnThisThread(Task? task) => await (task ?? Task.CompletedTask);
}
