using Shared.Platform.Execution;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;

namespace Shared.Platform.Service;

internal interface IServiceConnection : IDisposable
{
    Task Send<T>(T msg, long id);
    void AddListener(IServiceConnectionListener listener);
    void RemoveListener(IServiceConnectionListener listener);
}

internal interface IServiceConnectionListener
{
    /// <param name="id">Of the call that is answered; 0 for a notification.</param>
    void HandleMessage(long id, object? evt);
    void HandleConnectionUpdate(bool available);
}

/// <summary>
/// Opens a connection when something is to be sent, with the handshake first. Sends, received messages and breaks are
/// items of one queue, so nothing here happens at the same time as anything else.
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

    private IConnection? _connection;
    private Receiver? _receiver;

    public void AddListener(IServiceConnectionListener listener) => _listenerMutator.Add(listener);
    public void RemoveListener(IServiceConnectionListener listener) => _listenerMutator.Remove(listener);

    public Task Send<T>(T msg, long id) => _lifecycleExecutor.AppendTask(() => UseConnection(_protocol.Encode(msg, id)));

    public void Dispose()
    {
        _connectionPolicy.Dispose();
        Enqueue(BreakConnection);
    }

    private Task UseConnection(byte[][] payload) => _connection is null ? Connect(payload) : _connection.Send(payload);

    private async Task Connect(byte[][] payload)
    {
        var receiver = new Receiver(this);
        IConnection? connection = null;
        try
        {
            connection = await _connectionPolicy.Create(receiver, CancellationToken.None).ConfigureAwait(false);
            await connection.Send(_protocol.Encode(handshake, 0)).ConfigureAwait(false);
            await connection.Send(payload).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            connection?.Dispose();
            _lifecycleExecutor.Break(new ServiceException.UnavailableConnection(e.Message));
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
        // Before anybody is told: whoever hears of it may call again at once, and that call gets a new connection.
        _lifecycleExecutor.Reject(new ServiceException.UnavailableConnection("Connection closed"));
        TellListeners(listener => listener.HandleConnectionUpdate(false));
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

    /// <summary>Listens to one connection: a late word from an earlier one mustn't end its successor.</summary>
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
