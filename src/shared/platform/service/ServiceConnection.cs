using Shared.Platform.Execution;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;

namespace Shared.Platform.Service;

internal interface IServiceConnection : IDisposable
{
    /// <param name="prepare">Runs right before the message is sent. The connection can't break in between.</param>
    Task Send<T>(T msg, long id, Action prepare);

    /// <summary>Ends the connection, or the attempt to connect, even while a message is being sent.</summary>
    void Break();
    void AddListener(IServiceConnectionListener listener);
    void RemoveListener(IServiceConnectionListener listener);
}

internal interface IServiceConnectionListener
{
    /// <param name="id">The id of the call that is answered. 0 for a notification.</param>
    void HandleMessage(long id, object? evt);
    void HandleConnectionUpdate(bool available);
}

/// <summary>
/// Opens a connection when there is something to send, and first sends the handshake. Sending, receiving and disconnecting are items of one
/// queue, so nothing here happens at the same time.
/// </summary>
internal sealed class ServiceConnection<THandshake>(
    IServiceConfig config, IServiceProtocol protocol, THandshake handshake, TimeProvider time) : IServiceConnection
{
    private readonly IServiceProtocol _protocol = protocol;
    private readonly ExecQueue _lifecycleExecutor = new(anyThread: true);
    private readonly List<IServiceConnectionListener> _listeners = [];
    private readonly ConcurrentCollectionMutator<IServiceConnectionListener> _listenerMutator = new();
    private readonly CreationPolicy<IMessageListener, IConnection> _connectionPolicy =
        new(new ConnectionFactory(config), config.ReconnectPolicy, time);

    private volatile bool _isDisposed;
    private IConnection? _connection;
    private Receiver? _receiver;

    /// <summary>Cancelled to end the connection that was opened last.</summary>
    private volatile CancellationTokenSource _break = new();

    public void AddListener(IServiceConnectionListener listener) => _listenerMutator.Add(listener);
    public void RemoveListener(IServiceConnectionListener listener) => _listenerMutator.Remove(listener);

    public Task Send<T>(T msg, long id, Action prepare) => _lifecycleExecutor.AppendTask(() =>
    {
        prepare();
        return UseConnection(_protocol.Encode(msg, id));
    });

    public void Break() => _break.Cancel();

    /// <summary>Closes the connection. Messages that are sent afterwards fail.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        _connectionPolicy.Dispose();
        Enqueue(BreakConnection);
    }

    private Task UseConnection(byte[][] payload)
    {
        if (_isDisposed) throw new ServiceException.UnavailableConnection("Connection closed");
        return _connection is null ? Connect(payload) : _connection.Send(payload);
    }

    private async Task Connect(byte[][] payload)
    {
        var receiver = new Receiver(this);
        var end = _break = new CancellationTokenSource();
        IConnection? connection = null;
        try
        {
            connection = await _connectionPolicy.Create(receiver, end.Token).ConfigureAwait(false);
            end.Token.Register(connection.Dispose);
            await connection.Send(_protocol.Encode(handshake, 0)).ConfigureAwait(false);
            await connection.Send(payload).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            connection?.Dispose();
            // Take out the waiting items before this one fails. Its caller may then call again immediately, and that call must not be
            // rejected with them, because it opens a new connection.
            var reject = _lifecycleExecutor.TakeWaiting();
            reject(new ServiceException.UnavailableConnection(e.Message));
            if (end.IsCancellationRequested) throw new ServiceException.UnavailableConnection("No answer");
            throw;
        }
        (_connection, _receiver) = (connection, receiver);
        TellListeners(listener => listener.HandleConnectionUpdate(true));
    }

    private void BreakConnection()
    {
        if (_connection is null) return;
        _connection.Dispose();
        (_connection, _receiver) = (null, null);
        // Take out the waiting items before any caller hears that the connection is lost. The caller may then call again immediately, and
        // that call must not be rejected with them, because it opens a new connection.
        var reject = _lifecycleExecutor.TakeWaiting();
        TellListeners(listener => listener.HandleConnectionUpdate(false));
        reject(new ServiceException.UnavailableConnection("Connection closed"));
    }

    private void TellListeners(Action<IServiceConnectionListener> tell)
    {
        _listenerMutator.ApplyMutation(_listeners);
        _listeners.ForEach(tell);
    }

    private void Enqueue(Action action) => _lifecycleExecutor.AppendTask(() =>
    {
        action();
        return null;
    });

    /// <summary>
    /// Listens to one connection. Each has its own listener, so that a late message of an old connection can't end the current one.
    /// </summary>
    private sealed class Receiver(ServiceConnection<THandshake> owner) : IMessageListener
    {
        public int PartsCount => ServiceProtocol.MessageParts;

        public void HandleMessage(IReadOnlyList<ArraySegment<byte>> chunks)
        {
            var (id, message) = owner._protocol.Decode(chunks);
            var data = owner._protocol.Filter.TryFilter(message);
            owner.Enqueue(() => owner.TellListeners(listener => listener.HandleMessage(id, data)));
        }

        public void HandleDisconnection() => owner.Enqueue(() =>
        {
            if (owner._receiver == this) owner.BreakConnection();
        });
    }
}
