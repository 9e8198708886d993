namespace Shared.Platform.Execution;

/// <summary>
/// Runs asynchronous work one item at a time: the next item starts when the task of the current one has ended. Prepended items run before
/// all that are waiting. Any thread may add work. If nothing is running, it starts immediately, inside the call that adds it.
/// </summary>
/// <param name="anyThread">
/// Whether work that was added on the main thread may continue on another one. This is right for sockets, but wrong for everything on the
/// screen.
/// </param>
public sealed class ExecQueue(bool anyThread = false)
{
    private readonly Lock _lock = new();
    private readonly LinkedList<Item> _waiting = [];
    private readonly Queue<Item> _pauses = [];
    private bool _running;

    public bool IsPaused { get { lock (_lock) return _pauses.Count > 0; } }
    public bool IsEmpty => Size == 0;
    public bool IsNotEmpty => Size > 0;

    /// <summary>The number of items that are waiting. The running one isn't counted.</summary>
    public int Size { get { lock (_lock) return _waiting.Count; } }

    /// <returns>A task with the same outcome as the work, except that cancelled work counts as done.</returns>
    public Task AppendTask(Func<Task?> factory) => Add(new Item(factory), first: false);
    public Task AppendAction(Action callback) => AppendTask(() => Task.Run(callback));
    public Task PrependTask(Func<Task?> factory) => Add(new Item(factory), first: true);

    /// <summary>
    /// Adds a pause. Items that are added afterwards wait until <see cref="Resume"/> is called, which also ends the returned task.
    /// </summary>
    public Task Pause()
    {
        var pause = new Item(null);
        lock (_lock) _pauses.Enqueue(pause);
        return Add(pause, first: false);
    }

    public void Resume()
    {
        Item[] pauses;
        lock (_lock)
        {
            pauses = [.. _pauses];
            _pauses.Clear();
        }
        foreach (var pause in pauses) pause.Complete();
    }

    /// <summary>Fails all items that are still waiting when the running one ends. The running item and the queue itself go on.</summary>
    public void Break(Exception exception) => PrependTask(() =>
    {
        TakeWaiting()(exception);
        return null;
    });

    /// <summary>Removes all items that are waiting now. Later ones aren't affected.</summary>
    /// <returns>An action that fails the removed items. Call it once.</returns>
    public Action<Exception> TakeWaiting()
    {
        Item[] taken;
        lock (_lock)
        {
            taken = [.. _waiting];
            _waiting.Clear();
        }
        return exception => Array.ForEach(taken, item => item.Fail([exception]));
    }

    private Task Add(Item item, bool first)
    {
        lock (_lock)
        {
            if (first) _waiting.AddFirst(item);
            else _waiting.AddLast(item);
            if (_running) return item.Task;
            _running = true;
        }
        _ = RunWaiting();
        return item.Task;
    }

    private async Task RunWaiting()
    {
        while (TakeNext() is { } item)
        {
            var work = item.Start();
            if (anyThread) await work.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            else await work.AnyOutcome();
            item.Settle(work);
        }
    }

    private Item? TakeNext()
    {
        lock (_lock)
        {
            if (_waiting.First is not { } next)
            {
                _running = false;
                return null;
            }
            _waiting.RemoveFirst();
            return next.Value;
        }
    }

    /// <param name="factory">Starts the work. Null for a pause, which lasts until <see cref="Complete"/> is called.</param>
    private sealed class Item(Func<Task?>? factory)
    {
        private readonly TaskCompletionSource _callback = new();

        public Task Task => _callback.Task;

        public void Complete() => _callback.TrySetResult();
        public void Fail(IEnumerable<Exception> exceptions) => _callback.TrySetException(exceptions);

        /// <summary>Starts the work. Never throws, but returns a failed task if the work can't start.</summary>
        public Task Start()
        {
            if (factory is null) return Task;
            try { return factory() ?? Task.CompletedTask; }
            catch (Exception e) { return Task.FromException(e); }
        }

        public void Settle(Task work)
        {
            if (work.IsFaulted) Fail(work.Exception.InnerExceptions);
            else Complete();
        }
    }
}
