using System.Net.Sockets;

namespace Shared.Platform.Network;

/// <summary>Messages over one TCP socket; it ends with the socket, and receives from the moment it is made.</summary>
public sealed class Connection : IConnection
{
    private readonly Socket _socket;
    private readonly IMessageListener _listener;
    private readonly Lock _lock = new();
    private TaskCompletionSource? _pause;
    private bool _disposed;

    public Connection(Socket socket, IMessageListener listener) : this(socket, _ => listener) { }

    public Connection(Socket socket, Func<IConnection, IMessageListener> listener)
    {
        _socket = socket;
        _socket.NoDelay = true;             // A message is written at once, so there is nothing to wait for.
        _listener = listener(this);
        _ = Task.Run(Receive);
    }

    public async Task Send(IReadOnlyList<byte[]> parts)
    {
        List<ArraySegment<byte>> segments =
            [.. parts.SelectMany(part => new ArraySegment<byte>[] { MessagePrefix.EncodePrefix(part.Length), part })];
        try
        {
            var sent = await _socket.SendAsync(segments, SocketFlags.None).ConfigureAwait(false);
            if (sent != segments.Sum(segment => segment.Count)) throw new SocketException((int)SocketError.MessageSize);
        }
        catch (Exception e)
        {
            NetworkLogger.LogException<Connection>(e);
            Dispose();
            throw new NetworkException.FailedSend();
        }
    }

    public void Pause()
    {
        lock (_lock)
        {
            if (!_disposed) _pause ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        }
    }

    public void Resume()
    {
        lock (_lock)
        {
            _pause?.SetResult();
            _pause = null;
        }
    }

    public void Dispose()
    {
        lock (_lock) _disposed = true;
        Resume();
        _socket.Dispose();                  // Also ends the receive that waits.
    }

    private async Task Receive()
    {
        try
        {
            var reader = new MessageReader(_listener.PartsCount);
            while (await _socket.ReceiveAsync(reader.GetFreeSpace()).ConfigureAwait(false) is var count and > 0)
            {
                reader.Add(count);
                while (!_disposed && reader.TryRead(_listener.MaxMessageSize) is { } message) _listener.HandleMessage(message);
                if (_pause is { } pause) await pause.Task.ConfigureAwait(false);
            }
        }
        catch (Exception e)
        {
            NetworkLogger.LogException<Connection>(e);
        }
        Dispose();
        _listener.HandleDisconnection();
    }
}
