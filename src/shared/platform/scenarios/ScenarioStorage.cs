namespace Shared.Platform.Scenarios;

internal sealed class ScenarioStorage(CancellationToken stop) : IScenarioStorage
{
    private readonly Dictionary<string, ContextSlot> _slots = [];

    public object? GetValue(string slot)
    {
        lock (_slots) return stop.IsCancellationRequested ? null : _slots.GetValueOrDefault(slot)?.Data;
    }

    public object? SetValue(string slot, object? value)
    {
        if (value is null) return ClearValue(slot);
        if (stop.IsCancellationRequested) return null;
        lock (_slots)
        {
            var holder = GetOrCreate(slot);
            if (holder.Data is { } held) return held;
            holder.Data = value;
            holder.Present.SetResult();
            return null;
        }
    }

    public object? ClearValue(string slot)
    {
        if (stop.IsCancellationRequested) return null;
        lock (_slots)
        {
            if (_slots.GetValueOrDefault(slot) is not { Data: { } held } holder) return null;
            _slots.Remove(slot);        // Whoever waits from now on waits for the next value.
            holder.Absent.SetResult();
            return held;
        }
    }

    public Task WaitForPresent(string slot)
    {
        if (stop.IsCancellationRequested) return Scenario.Never;
        lock (_slots) return GetOrCreate(slot).Present.Task;
    }

    public Task WaitForAbsent(string slot)
    {
        if (stop.IsCancellationRequested) return Scenario.Never;
        lock (_slots) return _slots.GetValueOrDefault(slot) is { Data: not null } holder ? holder.Absent.Task : Task.CompletedTask;
    }

    private ContextSlot GetOrCreate(string slot)
    {
        if (!_slots.TryGetValue(slot, out var holder)) _slots[slot] = holder = new ContextSlot();
        return holder;
    }

    /// <summary>Gets at most one value in its life; when that is cleared, the slot is dropped.</summary>
    private sealed class ContextSlot
    {
        public object? Data { get; set; }

        // Waiters go on later: values change in the middle of commands, and a scenario that answered at once with a
        // command of its own would be refused.
        public TaskCompletionSource Present { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public TaskCompletionSource Absent { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
