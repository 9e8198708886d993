using Orvanta.EventTracker.Attributes;

namespace Orvanta.EventTracker.Collector;

public interface IEventCollector
{
    Task Track(string? evt, TimeSpan timestamp, IEventAttributes? attributes);
    Task Flush();
}

/// <summary>Creates each event on the given scheduler, with the context's attributes at that moment, and adds it to the buffer.</summary>
public sealed class EventCollector(IEventBuffer buffer, IEventRemote remote, IEventAttributesProvider provider, TaskScheduler scheduler)
    : IEventCollector
{
    public Task Track(string? evt, TimeSpan timestamp, IEventAttributes? attributes) => Task.Factory.StartNew(
        () => buffer.Stash(new Event(evt, timestamp, provider.GetAttributes(attributes))),
        CancellationToken.None, TaskCreationOptions.None, scheduler);

    public Task Flush() => buffer.Flush(remote);
}
