namespace Shared.Platform.Scenarios;

/// <summary>A group of steps, of which only one runs at a time.</summary>
public interface IScenarioScope
{
    bool IsIsolated(IScenarioContext? context);

    /// <param name="condition">Runs first. When it has ended, <paramref name="step"/> joins the queue of the group. May be null.</param>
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
                await step.Invoke(context);         // This step is running already. Both runs may go on at the same time.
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
    /// The running step, and the queue of waiting ones. Stays in the scope's slot until the queue is empty, so that no other step can start
    /// between two of them.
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
