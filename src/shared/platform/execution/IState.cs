namespace Shared.Platform.Execution;

/// <summary>Something that goes on until it ends by itself or is asked to.</summary>
public interface IState
{
    /// <summary>Completes when the state ends, and fails when the state fails.</summary>
    Task Lifecycle { get; }

    /// <summary>Asks for the end and returns at once. May come from any thread, and more than once.</summary>
    void Exit();
}

public interface IStateFactory<TLifecycle> where TLifecycle : IState
{
    /// <returns>The state, entered and running.</returns>
    Task<TLifecycle> Enter();
}
