/*
 * Queues events until TrackAll replays them into another collector, oldest first and with the
 * timestamps they were tracked with.
 */
using System.Collections.Concurrent;
using Orvanta.EventTracker.Attributes;

namespace Orvanta.EventTracker.Collector;

/// <summary>Keeps events in memory until the tracker is set up.</summary>
public sealed class EventCollectorDummy : IEventCollector
{
    private readonly ConcurrentQueue<QueueItem> _queue = new();

    public Task Track(string? evt, TimeSpan timestamp, IEventAttributes? attributes)
    {
        // The event is kept although the returned task fails; SetupPending only tells the caller
        // that it is still waiting.
        _queue.Enqueue(new(evt, timestamp, attributes));
        return Task.FromException(new EventException.SetupPending());
    }

    public Task Flush() => Task.FromException(new EventException.SetupPending());

    public Task TrackAll(IEventCollector collector)
    {
        // Items leave the queue as they are handed over, so a second call doesn't repeat them. The
        // returned task fails if one of the Track tasks fails.
        List<Task> tracked = [];
        while (_queue.TryDequeue(out var item)) tracked.Add(collector.Track(item.Event, item.Timestamp, item.Attributes));
        return Task.WhenAll(tracked);
    }

    private sealed record QueueItem(string? Event, TimeSpan Timestamp, IEventAttributes? Attributes);
}
