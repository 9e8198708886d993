/*
 * Sends messages with length prefixes, while a background loop splits the received bytes into
 * messages and hands them to the listener in order. The loop awaits WhenReady before each message
 * and stops reading while paused, so a slow listener holds back the socket. A failed send, a call
 * of Dispose or the end of the stream ends the loop, whose last step is HandleDisconnection.
 */
using System.Net;
using System.Net.Sockets;

namespace Shared.Platform.Network;

/// <summary>Sends and receives messages over a TCP socket. Receiving begins in the constructor, and ends with the socket.</summary>
public sealed class Connection : IConnection
{
    private readonly Socket _socket;
    private readonly IMessageListener _listener;
    private readonly Lock _lock = new();
    private readonly CancellationTokenSource _closed = new();
    private TaskCompletionSource? _pause;

    public Connection(Socket socket, IMessageListener listener) : this(socket, _ => listener) { }

    public Connection(Socket socket, Func<IConnection, IMessageListener> listener)
    {
        _socket = socket;
        _socket.NoDelay = true;             // Send without delay, because each message is written in one piece.
        Origin = Network.Origin.Of(socket);
        // The function gets this object before _listener is set, so it may keep the connection but
        // must not send yet. Receiving starts only afterwards.
        _listener = listener(this);
        _ = Task.Run(Receive);
    }

    public IPAddress Origin { get; }

    public async Task Send(IReadOnlyList<byte[]> parts)
    {
        List<ArraySegment<byte>> segments =
            [.. parts.SelectMany(part => new ArraySegment<byte>[] { MessagePrefix.EncodePrefix(part.Length), part })];
        // The size includes the prefixes. It is reported as load before sending, and the finally
        // block takes back the same amount after success or failure.
        var size = segments.Sum(segment => segment.Count);
        _listener.HandleLoad(size);
        try
        {
            var sent = await _socket.SendAsync(segments, SocketFlags.None).ConfigureAwait(false);
            if (sent != size) throw new SocketException((int)SocketError.MessageSize);
        }
        catch (Exception e)
        {
            NetworkLogger.LogException<Connection>(e);
            Dispose();
            throw new NetworkException.FailedSend();
        }
        finally
        {
            _listener.HandleLoad(-size);
        }
    }

    public void Pause()
    {
        lock (_lock)
        {
            // A pause set after Dispose would have nobody to end it, and the loop would never
            // reach HandleDisconnection. The asynchronous continuation keeps the loop from running
            // inside Resume's lock.
            if (!_closed.IsCancellationRequested) _pause ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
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
        _ = _closed.CancelAsync();          // Cancel on another thread, so that no callback of the listener runs in here.
        Resume();
        _socket.Dispose();                  // Also ends the pending receive.
    }

    private async Task Receive()
    {
        try
        {
            using var reader = new MessageReader(_listener.PartsCount);
            while (await Receive(reader).ConfigureAwait(false) is var count and > 0)
            {
                reader.Add(count);
                // One read can complete several messages, or none if the rest is still to come.
                // The size limit is asked for again before each message.
                while (!_closed.IsCancellationRequested && reader.TryRead(_listener.MaxMessageSize) is { } message)
                {
                    await _listener.WhenReady(message, _closed.Token).ConfigureAwait(false);
                    _listener.HandleMessage(message);
                }
                // A pause takes effect here, so messages that were already received are still
                // delivered after Pause.
                if (_pause is { } pause) await pause.Task.ConfigureAwait(false);
            }
        }
        // The connection was closed while the listener was busy.
        catch (OperationCanceledException) when (_closed.IsCancellationRequested) { }
        catch (Exception e)
        {
            NetworkLogger.LogException<Connection>(e);
        }
        Dispose();
        _listener.HandleDisconnection();
    }

    private ValueTask<int> Receive(MessageReader reader)
    {
        var size = reader.BufferSize;
        var space = reader.GetFreeSpace();
        // Only growth of the buffer is reported: from 1000 to 3000 bytes, the listener gets 2000.
        if (reader.BufferSize != size) _listener.HandleLoad(reader.BufferSize - size);
        return _socket.ReceiveAsync(space);
    }
}
