using Shared.Platform.Logger;

namespace Util;

/// <summary>
/// The game's main thread as a synchronisation context: work posted from any thread waits here until the frame runs it.
/// </summary>
public sealed class MainThreadQueue : SynchronizationContext
{
    private readonly Lock _lock = new();
    private List<(SendOrPostCallback Work, object? State)> _waiting = [];
    private List<(SendOrPostCallback Work, object? State)> _running = [];
    private readonly int _thread = Environment.CurrentManagedThreadId;

    /// <summary>
    /// Called with the work that <see cref="Receive"/> waits for. The result arrives only after the returned task has ended. Tests set
    /// this, so that an answer arrives in the same frame of every run, however busy the machine is.
    /// </summary>
    public Func<Task, Task>? Pace { get; set; }

    /// <summary>
    /// Makes the calling thread the main thread. From then on, code that continues after an <c>await</c> there runs through this queue.
    /// </summary>
    public static MainThreadQueue Install()
    {
        var queue = new MainThreadQueue();
        SetSynchronizationContext(queue);
        return queue;
    }

    /// <summary>Waits for work on another thread, such as a server call. <see cref="Pace"/> decides when the result arrives.</summary>
    public static Task<T> Receive<T>(Task<T> work)
    {
        return Current is MainThreadQueue { Pace: { } pace } ? After(pace(work)) : work;

        async Task<T> After(Task arrival)
        {
            await arrival;
            return await work;
        }
    }

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (_lock) _waiting.Add((d, state));
    }

    public void Post(Action work) => Post(static state => ((Action)state!)(), work);

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId == _thread)
        {
            d(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        Post(_ =>
        {
            try { d(state); }
            catch (Exception e) { failure = e; }
            finally { done.Set(); }
        }, null);
        done.Wait();
        if (failure is not null) throw new InvalidOperationException("The work sent to the main thread failed.", failure);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>
    /// Runs the work that was posted before this call, in order. Work that is posted meanwhile waits for the next call, so a chain of posts
    /// can't hold up a frame. A failure is logged, and the rest still runs.
    /// </summary>
    public void RunPosted()
    {
        lock (_lock) (_waiting, _running) = (_running, _waiting);
        foreach (var (work, state) in _running)
        {
            try { work(state); }
            catch (Exception e) { Log.Error(e); }
        }
        _running.Clear();
    }
}
