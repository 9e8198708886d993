namespace Orvanta.EventTracker;

/// <summary>Keeps events until a remote has taken them.</summary>
public interface IEventBuffer
{
    void Stash(IEvent evt);
    Task Flush(IEventRemote target);
}

/// <summary>The service that collects the events.</summary>
public interface IEventRemote
{
    /// <returns>A task that fails unless all events have arrived.</returns>
    Task Submit(IEnumerable<IEvent> events);
}
