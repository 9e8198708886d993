using Orvanta.EventTracker.Attributes;
using Orvanta.EventTracker.Collector;

namespace Orvanta.EventTracker.Tracker;

/// <summary>Records usage events, from any thread and at any time. Events wait in memory until <see cref="Initializer"/> has run.</summary>
public static class EventTracker
{
    private static readonly Lock _lock = new();
    private static IEventCollector _collector = new EventCollectorDummy();

    public static DateTime UnixEpoch => DateTime.UnixEpoch;
    public static EventTrackerInitializer Initializer { get; } = new(UpdateCollector);

    public static Task Track(string? evt, IEventAttributes? attributes) => Track(evt, DateTime.UtcNow, attributes);

    public static Task Track(string? evt, DateTime time, IEventAttributes? attributes)
    {
        lock (_lock) return _collector.Track(evt, time.ToUniversalTime() - UnixEpoch, attributes);
    }

    public static Task Flush()
    {
        lock (_lock) return _collector.Flush();
    }

    /// <summary>Returns the tracker to its state at the program's start, with no events waiting.</summary>
    public static void Clear()
    {
        Initializer.Reset();
        lock (_lock) _collector = new EventCollectorDummy();
    }

    private static Task UpdateCollector(IEventCollector collector)
    {
        lock (_lock)
        {
            var standBy = _collector as EventCollectorDummy;
            if (standBy is not null && collector is EventCollectorDummy) return Task.CompletedTask;
            _collector = collector;
            return standBy?.TrackAll(collector) ?? Task.CompletedTask;
        }
    }
}
