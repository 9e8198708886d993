using System.Diagnostics;
using Util;

namespace SharedTests.Platform;

/// <summary>Makes the test's own thread the game's main thread, whose frames the test runs.</summary>
public sealed class MainThread : IDisposable
{
    private readonly SynchronizationContext? _before = SynchronizationContext.Current;
    private readonly MainThreadQueue _queue = MainThreadQueue.Install();

    public TaskScheduler Scheduler { get; } = TaskScheduler.FromCurrentSynchronizationContext();

    public void Frame() => _queue.RunPosted();

    /// <summary>Runs frames until a condition holds. Results from other threads take a moment.</summary>
    public void Until(Func<bool> condition)
    {
        var start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < TimeSpan.FromSeconds(10), "It never happened.");
            Frame();
            Thread.Sleep(0);
        }
    }

    /// <summary>Runs enough frames for everything that might still happen.</summary>
    public void Settle()
    {
        for (var i = 0; i < 10; i++)
        {
            Frame();
            Thread.Sleep(1);
        }
    }

    public void Dispose() => SynchronizationContext.SetSynchronizationContext(_before);
}
