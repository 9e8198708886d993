namespace Orvanta.EventTracker;

/// <summary>Keeps events until a remote has taken them.</summary>
public interface IEventBuffer
{
    void Stash(IEvent evt);
    Task Flush(IEventRemote target);
}

/// <summary>Where events go in the end.</summary>
public interface IEventRemote
{
    /// <returns>Fails unless the events have arrived.</returns>
    Task Submit(IEnumerable<IEvent> events);
}
