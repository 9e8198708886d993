namespace Shared.Platform.Scenarios;

/// <summary>Lets one step of a group run at a time.</summary>
public interface IScenarioScope
{
    bool IsIsolated(IScenarioContext? context);

    /// <param name="condition">Has to end before the step asks for its turn.</param>
    IScenarioStep Isolate(IScenarioStep step, IScenarioStep? condition);
}

internal sealed class ScenarioScope : IScenarioScope
{
    private readonly string _scope = $"scope_{Guid.NewGuid()}";

    public bool IsIsolated(IScenarioContext? context) => context?.Storage.GetValue(_scope) is not null;
    public IScenarioStep Isolate(IScenarioStep step, IScenarioStep? condition) => new LockStep(_scope, step, condition);

    private sealed class LockStep(string scope, IScenarioStep step, IScenarioStep? condition) : IScenarioStep
    {
        private readonly object _lock = new();

        public async Task Invoke(IScenarioContext context)
        {
            if (condition is not null) await condition.Invoke(context);
            while (context.Storage.GetValue(scope) != _lock)
            {
                await context.Storage.WaitForAbsent(scope);
                context.Storage.SetValue(scope, _lock);         // Of several that wait, the first gets it.
            }
            try { await step.Invoke(context); }
            finally { context.Storage.ClearValue(scope); }
        }
    }
}
