namespace Shared.Platform.Execution;

/// <summary>A process that runs until it ends by itself, or until <see cref="Exit"/> is called.</summary>
public interface IState
{
    /// <summary>Completes when the state ends, and fails when the state fails.</summary>
    Task Lifecycle { get; }

    /// <summary>Asks the state to end, and returns immediately. Can be called from any thread, and more than once.</summary>
    void Exit();
}

public interface IStateFactory<TLifecycle> where TLifecycle : IState
{
    /// <returns>The state, which is running already.</returns>
    Task<TLifecycle> Enter();
}
