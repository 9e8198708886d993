using Shared.Platform.Logger;
using Shared.Platform.Messages;

namespace Shared.Platform.Execution;

/// <summary>
/// Runs one state at a time, and switches to another on request. The old state is asked to exit. The new one is entered when the old one
/// has ended, or at the latest after <paramref name="exitTimeout"/>. Failures go to the listener, never to the caller of
/// <see cref="Turn"/>.
/// </summary>
/// <param name="scheduler">Enters the states. Use the scheduler of the main thread.</param>
public sealed class StateMachine(
    ITypedMessageListener<Exception> exceptionListener, TaskScheduler scheduler, TimeSpan exitTimeout, TimeProvider time) : IDisposable
{
    private readonly ExecQueue _transitionQueue = new();
    private IState? _currentState;

    /// <summary>The name of the state that was entered last, as given to <see cref="Turn"/>.</summary>
    public string? CurrentStateName { get; private set; }

    public void Turn<TState>(IStateFactory<TState> nextState, string name) where TState : IState
    {
        _currentState?.Exit();
        _transitionQueue.AppendTask(() => scheduler.Start(() => Switch(nextState, name)).Unwrap());
    }

    public void Dispose() => _currentState?.Exit();

    private async Task Switch<TState>(IStateFactory<TState> nextState, string name) where TState : IState
    {
        try
        {
            if (_currentState is { Lifecycle.IsCompleted: false } old)
            {
                old.Exit();         // Turn's call of Exit only reached an older state if this one hadn't been entered yet.
                await old.Lifecycle.WaitAsync(exitTimeout, time).AnyOutcome();
            }
            var state = await nextState.Enter();
            (_currentState, CurrentStateName) = (state, name);
            _ = state.Lifecycle.ContinueCatch(Report);          // Also reports a state that fails after it was replaced.
            if (_transitionQueue.IsNotEmpty) state.Exit();      // The next state is waiting already.
        }
        catch (Exception e) { Report(e); }
    }

    private void Report(Exception failure)
    {
        Log.Error(failure);
        exceptionListener.HandleMessage(failure);
    }
}
