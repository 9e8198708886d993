using Shared.Platform.Logger;

namespace Shared.Platform.Scenarios;

/// <summary>
/// A scenario, or a part of one. A step is only a description, so it can be invoked any number of times, even at the same time.
/// </summary>
public interface IScenarioStep
{
    /// <returns>A task that completes when the step ends. If the context is stopped, the step ends without a failure.</returns>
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

    /// <summary>Waits until the first task has ended. Logs its failure, because nothing else would report it.</summary>
    public static async Task FirstToEnd(params Task?[] tasks)
    {
        var first = await Task.WhenAny(tasks.Select(OnThisThread).ToArray());
        if (first.IsFaulted) Log.Error(first.Exception);
    }

    public static Task AllToEnd(Task[] tasks) => Task.WhenAll(tasks.Select(OnThisThread).ToArray());

    /// <summary>
    /// Lets WhenAny and WhenAll see on the main thread that a task has ended, in the order in which the tasks end. Without this, a task
    /// that runs its continuations asynchronously would notify them late, through the thread pool.
    /// </summary>
    private static async Task OnThisThread(Task? task) => await (task ?? Task.CompletedTask);
}
