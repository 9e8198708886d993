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
    public static Task Start(this IScenarioStep step, IScenarioContext context)
    {
        try { return step.Invoke(context); }
        catch (Exception e) { return Task.FromException(e); }
    }

    /// <summary>Waits for the first to end, well or badly. Nobody else will hear of its failure, so it is logged.</summary>
    public static async Task FirstToEnd(params IEnumerable<Task> tasks)
    {
        var first = await Task.WhenAny(tasks);
        if (first.IsFaulted) Log.Error(first.Exception);
    }
}
