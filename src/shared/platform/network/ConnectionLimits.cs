using System.Net;

namespace Shared.Platform.Network;

/// <summary>
/// Limits the number and the memory of a server's connections. When there is one too many, the origin with the most connections loses the
/// one that was idle longest. When messages need too much memory, the origin that needs most of it loses its largest connection. A player
/// who is cut off connects again and has lost nothing.
/// </summary>
/// <param name="mostConnections">
/// The limit for all ports together. Each connection takes a file handle, and a process without free ones can't go on.
/// </param>
/// <param name="mostBytes">The limit for the memory of all messages that are being received or sent.</param>
public sealed class ConnectionLimits(int mostConnections, long mostBytes)
{
    private readonly Lock _lock = new();
    private readonly Dictionary<IDisposable, Usage> _open = [];
    private readonly Dictionary<IPAddress, Crowd> _crowds = [];
    private long _lastUse;
    private long _bytes;

    public void Add(IDisposable connection, IPAddress origin)
    {
        IDisposable? idle = null;
        lock (_lock)
        {
            if (_open.Count >= mostConnections) idle = TakeOut(FindIdle());
            if (!_crowds.TryGetValue(origin, out var crowd)) _crowds.Add(origin, crowd = new Crowd(origin));
            var usage = new Usage(connection, crowd) { LastUse = ++_lastUse };
            _open.Add(connection, usage);
            crowd.ByUse.AddLast(usage.Place);
        }
        idle?.Dispose();
    }

    /// <summary>
    /// Marks a connection as active. Call this only for complete messages, because an attacker can send single bytes at no cost.
    /// </summary>
    public void Use(IDisposable connection)
    {
        lock (_lock)
        {
            if (!_open.TryGetValue(connection, out var usage)) return;
            usage.LastUse = ++_lastUse;
            usage.Crowd.ByUse.Remove(usage.Place);
            usage.Crowd.ByUse.AddLast(usage.Place);
        }
    }

    /// <summary>Changes the memory that the connection uses, by a number of bytes. The number is negative when memory was freed.</summary>
    public void Hold(IDisposable connection, int bytes)
    {
        IDisposable? largest = null;
        lock (_lock)
        {
            if (!_open.TryGetValue(connection, out var usage)) return;
            Count(usage, bytes);
            if (_bytes > mostBytes) largest = TakeOut(_crowds.Values.MaxBy(crowd => crowd.Bytes)!.ByUse.MaxBy(other => other.Bytes)!);
        }
        largest?.Dispose();
    }

    public void Remove(IDisposable connection)
    {
        lock (_lock)
        {
            if (_open.TryGetValue(connection, out var usage)) TakeOut(usage);
        }
    }

    private Usage FindIdle() => _crowds.Values.Select(crowd => crowd.ByUse.First!.Value)
        .MaxBy(first => (first.Crowd.ByUse.Count, -first.LastUse))!;

    private void Count(Usage usage, long bytes)
    {
        usage.Bytes += bytes;
        usage.Crowd.Bytes += bytes;
        _bytes += bytes;
    }

    private IDisposable TakeOut(Usage usage)
    {
        Count(usage, -usage.Bytes);
        _open.Remove(usage.Connection);
        usage.Crowd.ByUse.Remove(usage.Place);
        if (usage.Crowd.ByUse.Count == 0) _crowds.Remove(usage.Crowd.Origin);
        return usage.Connection;
    }

    /// <summary>The connections of one origin.</summary>
    private sealed class Crowd(IPAddress origin)
    {
        public IPAddress Origin => origin;

        /// <summary>The connections. The one that was idle longest comes first.</summary>
        public LinkedList<Usage> ByUse { get; } = [];
        public long Bytes { get; set; }
    }

    private sealed class Usage
    {
        public Usage(IDisposable connection, Crowd crowd) => (Connection, Crowd, Place) = (connection, crowd, new(this));

        public IDisposable Connection { get; }
        public Crowd Crowd { get; }
        public LinkedListNode<Usage> Place { get; }
        public long LastUse { get; set; }
        public long Bytes { get; set; }
    }
}
