namespace Shared.Platform.Scenarios;

/// <summary>A group of steps, of which only one runs at a time.</summary>
public interface IScenarioScope
{
    bool IsIsolated(IScenarioContext? context);

    /// <param name="condition">A step that has to end before the isolated one may wait for its turn. Null if there is none.</param>
    IScenarioStep Isolate(IScenarioStep step, IScenarioStep? condition);
}

internal sealed class ScenarioScope : IScenarioScope
{
    private readonly string _scope = $"scope_{Guid.NewGuid()}";

    public bool IsIsolated(IScenarioContext? context) => context?.Storage.GetValue(_scope) is not null;
    public IScenarioStep Isolate(IScenarioStep step, IScenarioStep? condition) => new LockStep(_scope, step, condition);

    private sealed class LockStep(string scope, IScenarioStep step, IScenarioStep? condition) : IScenarioStep
    {
        public async Task Invoke(IScenarioContext context)
        {
            if (condition is not null) await condition.Invoke(context);
            if (context.IsStopping) return;
            var line = context.GetValueOrDefault<Line>(scope);
            if (line?.Holder == this)
            {
                await step.Invoke(context);         // The same step may run more than once at a time.
                return;
            }
            if (line is null) context.Storage.SetValue(scope, line = new Line(this));
            else if (!await line.WaitForTurn(this, context.StopToken)) return;
            try { await step.Invoke(context); }
            finally
            {
                if (!line.TryHandOver()) context.Storage.ClearValue(scope);
            }
        }
    }

    /// <summary>
    /// The running step and those that wait. Stays in the scope's slot until there are none, so that the scope is never free between two
    /// steps.
    /// </summary>
    private sealed class Line(LockStep first)
    {
        private readonly List<(LockStep Step, TaskCompletionSource<bool> Turn)> _waiting = [];

        public LockStep Holder { get; private set; } = first;

        /// <returns>False when the step was stopped before its turn.</returns>
        public async Task<bool> WaitForTurn(LockStep step, CancellationToken stop)
        {
            var turn = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
            _waiting.Add((step, turn));
            using var leaving = stop.Register(() =>
            {
                if (_waiting.Remove((step, turn))) turn.SetResult(false);
            });
            return await turn.Task;
        }

        public bool TryHandOver()
        {
            if (_waiting is not [var (next, turn), ..]) return false;
            _waiting.RemoveAt(0);
            Holder = next;
            turn.SetResult(true);
            return true;
        }
    }
}
