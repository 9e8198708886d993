namespace Orvanta.EventTracker;

public static class EventException
{
    /// <summary>The tracker isn't set up yet. An event waits in memory until it is.</summary>
    public sealed class SetupPending : Exception;

    public sealed class BufferNotConfigured : Exception;

    public sealed class RemoteNotConfigured : Exception;
}
