using Shared.Platform.Logger;

namespace Shared.Platform.Scenarios;

/// <summary>
/// One part of a scenario, or a whole one. A step is only a description: it may be invoked any number of times, also at once.
/// </summary>
public interface IScenarioStep
{
    /// <returns>Completes when the step ends. Stopping the context ends a step without a failure.</returns>
    Task Invoke(IScenarioContext context);
}

internal static class ScenarioStepExtension
{
    /// <summary>Starts a step without waiting for it. If the step throws immediately, the returned task has failed.</summary>
    /// <returns>Null for a step that returns no task.</returns>
    public static Task? Start(this IScenarioStep step, IScenarioContext context)
    {
        try { return step.Invoke(context); }
        catch (Exception e) { return Task.FromException(e); }
    }

    /// <summary>Starts the steps in order. Leaves out those that return no task.</summary>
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
    /// WhenAny and WhenAll are notified through the thread pool when a task runs its continuations asynchronously: late, and out
    /// of order. An await is notified through the main thread's queue.
    /// </summary>
    private static async Task OnThisThread(Task? task) => await (task ?? Task.CompletedTask);
}
