namespace Shared.Platform.Network;

/// <summary>
/// What the connections of a server may take of it together: one too many ends the longest idle, and messages that need too much
/// memory end the connection that holds most. A player who is cut off connects again and has lost nothing.
/// </summary>
/// <param name="mostConnections">On all ports. Each takes a file handle, and a process that has none left can't go on.</param>
/// <param name="mostBytes">For messages that are being received or sent.</param>
public sealed class ConnectionLimits(int mostConnections, long mostBytes)
{
    private readonly Lock _lock = new();
    private readonly Dictionary<IDisposable, Usage> _open = [];
    private long _lastUse;
    private long _bytes;

    public void Add(IDisposable connection)
    {
        IDisposable? idle = null;
        lock (_lock)
        {
            if (_open.Count >= mostConnections) idle = TakeOut(_open.MinBy(entry => entry.Value.LastUse).Key);
            _open.Add(connection, new Usage { LastUse = ++_lastUse });
        }
        idle?.Dispose();
    }

    /// <summary>The connection isn't idle. Only whole messages count: a byte now and then costs a stranger nothing.</summary>
    public void Use(IDisposable connection)
    {
        lock (_lock)
        {
            if (_open.TryGetValue(connection, out var usage)) usage.LastUse = ++_lastUse;
        }
    }

    /// <summary>The connection holds so many bytes more, or fewer.</summary>
    public void Hold(IDisposable connection, int bytes)
    {
        IDisposable? largest = null;
        lock (_lock)
        {
            if (!_open.TryGetValue(connection, out var usage)) return;
            usage.Bytes += bytes;
            _bytes += bytes;
            if (_bytes > mostBytes) largest = TakeOut(_open.MaxBy(entry => entry.Value.Bytes).Key);
        }
        largest?.Dispose();
    }

    public void Remove(IDisposable connection)
    {
        lock (_lock) TakeOut(connection);
    }

    private IDisposable TakeOut(IDisposable connection)
    {
        if (_open.Remove(connection, out var usage)) _bytes -= usage.Bytes;
        return connection;
    }

    private sealed class Usage
    {
        public long LastUse { get; set; }
        public long Bytes { get; set; }
    }
}
