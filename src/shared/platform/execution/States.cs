using Shared.Platform.Scenarios;

namespace Shared.Platform.Execution;

/// <summary>Creates common kinds of states.</summary>
public static class States
{
    /// <summary>A state that ends immediately.</summary>
    public static Task<IState> Simple { get; } = Task.FromResult<IState>(new SimpleState());

    /// <summary>Repeats a job. Waits for one interval before each run, including the first.</summary>
    public static IState Schedule(Func<Task> job, TimeSpan interval, TimeProvider time) => new TransitionState(job, interval, time);

    /// <summary>Starts the scenario at once. Exiting the state stops the scenario's context.</summary>
    public static IState Scenario(IScenarioStep step, IScenarioContext context) =>
        new ScenarioState(context, step.Start(context) ?? Task.CompletedTask);

    /// <summary>Runs two states at the same time, until one of them ends.</summary>
    public static IState Merge(IState one, IState another)
    {
        // The two states often fail for the same reason. Without this, the second exception would be reported as unobserved.
        _ = Task.WhenAll(one.Lifecycle, another.Lifecycle).ContinueSync(_ => { });
        return new StateUnion(one, another);
    }

    private sealed class SimpleState : IState
    {
        public Task Lifecycle => Task.CompletedTask;
        public void Exit() { }
    }

    private sealed class TransitionState : IState
    {
        private readonly CancellationTokenSource _cancellationToken = new();

        public TransitionState(Func<Task> job, TimeSpan interval, TimeProvider time) =>
            Lifecycle = TaskExtension.Schedule(job, interval, time, _cancellationToken.Token);

        public Task Lifecycle { get; }
        public void Exit() => _cancellationToken.Cancel();
    }

    private sealed class ScenarioState(IScenarioContext context, Task lifecycle) : IState
    {
        public Task Lifecycle => lifecycle;
        public void Exit() => context.Stop();
    }

    private sealed class StateUnion(IState one, IState another) : IState
    {
        public Task Lifecycle { get; } = Task.WhenAny(one.Lifecycle, another.Lifecycle).Unwrap();

        public void Exit()
        {
            one.Exit();
            another.Exit();
        }
    }
}
