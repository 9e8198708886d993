namespace Shared.Platform.Scenarios;

public interface IScenarioCycle : IScenarioStep
{
    /// <summary>Adds steps that all have to end before the cycle's own step starts.</summary>
    IScenarioCycle ActivateOn(params IEnumerable<IScenarioStep> steps);

    /// <summary>
    /// Adds steps that stop the cycle's own step when the first of them ends. The cycle then waits for its activation again.
    /// </summary>
    IScenarioCycle DeactivateOn(params IEnumerable<IScenarioStep> steps);
}

/// <summary>Runs a step whenever its conditions are met, until the step has once run to its end.</summary>
internal sealed class ScenarioCycle(IScenarioStep execution) : IScenarioCycle
{
    private readonly List<IScenarioStep> _activation = [];
    private readonly List<IScenarioStep> _deactivation = [];

    public IScenarioCycle ActivateOn(params IEnumerable<IScenarioStep> steps)
    {
        _activation.AddRange(steps);
        return this;
    }

    public IScenarioCycle DeactivateOn(params IEnumerable<IScenarioStep> steps)
    {
        _deactivation.AddRange(steps);
        return this;
    }

    public async Task Invoke(IScenarioContext context)
    {
        var activation = Scenario.Parallel(_activation);
        var deactivation = Scenario.Race(_deactivation);
        while (!context.IsStopping)
        {
            var child = context.CreateChild();
            await ScenarioStepExtension.FirstToEnd(activation.Start(child), child.Stopping);
            var deactivated = child.IsStopping ? Task.CompletedTask : deactivation.Invoke(child);
            var executed = deactivated.IsCompleted ? Scenario.Never : execution.Start(child) ?? Task.CompletedTask;
            await ScenarioStepExtension.FirstToEnd(executed, deactivated, child.Stopping);
            // One event may both end the step and deactivate the cycle. The cycle then has to start over instead of finishing. Yield first,
            // because the code that completes the deactivation may still be queued.
            if (executed.IsCompleted && _deactivation.Count > 0) await Task.Yield();
            var finished = executed.IsCompleted && !deactivated.IsCompleted;
            child.Stop();
            if (finished) return;
            await Task.Yield();         // Without this, conditions that end immediately would loop within one frame for ever.
        }
    }
}
