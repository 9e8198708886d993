namespace Shared.Platform.Scenarios;

/// <summary>
/// The environment in which the steps of a scenario run. Contexts form a tree: all share one storage, trace and clock, and stopping one
/// stops every context below it.
/// </summary>
public interface IScenarioContext
{
    IScenarioTrace Trace { get; }
    IScenarioStorage Storage { get; }
    TimeProvider Time { get; }

    IScenarioContext CreateChild();

    /// <summary>A task that ends when the context and all its child contexts are stopped. Never fails.</summary>
    Task Stopping { get; }

    /// <summary>Cancelled by <see cref="Stop"/>, before any waiting step continues.</summary>
    CancellationToken StopToken { get; }
    bool IsStopping => StopToken.IsCancellationRequested;

    void Stop();
}

/// <summary>Stores which steps a player has completed.</summary>
public interface IScenarioTrace
{
    bool IsMarked(string mark);
    int Mark(string mark);
}

/// <summary>
/// Named slots, in which the game and the steps store objects for each other and wait for them. A slot keeps its first value until it is
/// cleared. When the scenario has stopped, all slots are empty and ignore new values. A wait then only ends if
/// <see cref="IScenarioContext.StopToken"/> was passed to it.
/// </summary>
public interface IScenarioStorage
{
    object? GetValue(string slot);

    /// <returns>
    /// The slot's previous value. If there was one, the slot keeps it and ignores the new one. Setting null always clears the slot.
    /// </returns>
    object? SetValue(string slot, object? value);

    /// <returns>The value that was in the slot, or null.</returns>
    object? ClearValue(string slot);

    /// <param name="stop">Ends the wait early, without a failure.</param>
    Task WaitForPresent(string slot, CancellationToken stop = default);

    /// <inheritdoc cref="WaitForPresent"/>
    Task WaitForAbsent(string slot, CancellationToken stop = default);
}

public static class ScenarioContextExtension
{
    extension(IScenarioContext context)
    {
        public T GetValue<T>(string slot) =>
            context.Storage.GetValue(slot) is T value ? value : throw Missing<T>(slot, "to get");

        public T? GetValueOrDefault<T>(string slot) => context.Storage.GetValue(slot) is T value ? value : default;

        public T ClearValue<T>(string slot) =>
            context.Storage.ClearValue(slot) is T value ? value : throw Missing<T>(slot, "to remove");

        public T? ClearValueOrDefault<T>(string slot) => context.Storage.ClearValue(slot) is T value ? value : default;
    }

    private static InvalidOperationException Missing<T>(string slot, string purpose) =>
        new($"Context slot {slot} doesn't contain {typeof(T).FullName} {purpose}");
}
