/*
 * Keeps the values of named slots, and the tasks that wait for a slot to be filled or cleared. One
 * lock guards both dictionaries. A change completes the slot's waiters under the lock, but their
 * continuations run later. Once the root token is cancelled, reads return null and writes do
 * nothing.
 */
namespace Shared.Platform.Scenarios;

internal sealed class ScenarioStorage(CancellationToken rootStop) : IScenarioStorage
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, object> _values = [];

    /// <summary>For each slot, the tasks that wait for a change: until an empty slot is filled, or a full one is cleared.</summary>
    private readonly Dictionary<string, List<Waiter>> _waiters = [];

    public object? GetValue(string slot)
    {
        lock (_lock) return rootStop.IsCancellationRequested ? null : _values.GetValueOrDefault(slot);
    }

    public object? SetValue(string slot, object? value)
    {
        if (value is null) return ClearValue(slot);
        if (rootStop.IsCancellationRequested) return null;
        lock (_lock)
        {
            // A full slot wins: after "a", setting "b" returns "a" and wakes nobody.
            if (!_values.TryAdd(slot, value)) return _values[slot];
            WakeWaiters(slot);
            return null;
        }
    }

    public object? ClearValue(string slot)
    {
        if (rootStop.IsCancellationRequested) return null;
        lock (_lock)
        {
            if (_values.Remove(slot, out var held)) WakeWaiters(slot);
            return held;
        }
    }

    public Task WaitForPresent(string slot, CancellationToken stop = default) => WaitFor(slot, isPresent: true, stop);
    public Task WaitForAbsent(string slot, CancellationToken stop = default) => WaitFor(slot, isPresent: false, stop);

    private Task WaitFor(string slot, bool isPresent, CancellationToken stop)
    {
        if (stop.IsCancellationRequested) return Task.CompletedTask;
        if (rootStop.IsCancellationRequested) return Scenario.Never;
        lock (_lock)
        {
            // Checked under the lock, so that no change can slip in before the waiter joins the
            // list.
            if (_values.ContainsKey(slot) == isPresent) return Task.CompletedTask;
            if (!_waiters.TryGetValue(slot, out var waiters)) _waiters[slot] = waiters = [];
            var waiter = new Waiter();
            waiters.Add(waiter);
            // If the token was cancelled after the check above, Register runs this callback
            // immediately on the same thread. That works because the lock can be re-entered and
            // the waiter is already in the list.
            waiter.Stopped = stop.Register(() =>
            {
                lock (_lock) waiters.Remove(waiter);
                waiter.TrySetResult();
            });
            return waiter.Task;
        }
    }

    private void WakeWaiters(string slot)
    {
        if (!_waiters.Remove(slot, out var waiters)) return;
        foreach (var waiter in waiters)
        {
            // Disposing of the registration instead could deadlock: it would wait for a running
            // callback, which itself waits for the lock held here.
            waiter.Stopped.Unregister();
            waiter.TrySetResult();
        }
    }

    /// <summary>
    /// A task whose continuations run later. Values change in the middle of commands, and a command that the scenario sent at that moment
    /// would be refused.
    /// </summary>
    private sealed class Waiter() : TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public CancellationTokenRegistration Stopped { get; set; }
    }
}
