/*
 * Joins calls and notifications over one connection. Call goes out through ServiceMethod, which is
 * built on that connection. Whatever arrives is reported to the connection's listeners, and this
 * class picks out the messages with id 0 and hands them to the typed dispatcher.
 */
using Shared.Platform.Logger;
using Shared.Platform.Messages;
using Shared.Platform.Service.Protocol;

namespace Shared.Platform.Service;

/// <summary>Connects on the first call, and again on the next call after the connection was lost.</summary>
public sealed class Service<THandshake> : IService, IServiceConnectionListener
{
    private readonly TypedMessageDispatcher _notificationDispatcher = new();
    private readonly ServiceConnection<THandshake> _connection;
    private readonly ServiceMethod _method;

    public Service(IServiceConfig config, IServiceProtocol protocol, THandshake handshake, TimeProvider time)
    {
        _connection = new ServiceConnection<THandshake>(config, protocol, handshake, time);
        _connection.AddListener(this);
        _method = new ServiceMethod(_connection, config.AnswerTimeout);
    }

    public Task<TResult> Call<TCall, TResult>(TCall call) => _method.Call<TCall, TResult>(call);
    public void AddListener<TMsg>(ITypedMessageListener<TMsg> listener) => _notificationDispatcher.AddListener(listener);
    public void RemoveListener<TMsg>(ITypedMessageListener<TMsg> listener) => _notificationDispatcher.RemoveListener(listener);

    public void Dispose()
    {
        _method.Dispose();
        _connection.RemoveListener(this);
        // Only queues the closing, so the connection may still be open when Dispose returns.
        _connection.Dispose();
    }

    void IServiceConnectionListener.HandleMessage(long id, object? evt)
    {
        // Another id marks the answer to a call, which is no notification.
        if (id != 0) return;
        if (evt is null) Log.Error("Null notification");
        else _notificationDispatcher.Dispatch(evt);
    }

    /// <summary>
    /// Nothing to do after a loss, because the next Send finds no connection and opens one.
    /// </summary>
    void IServiceConnectionListener.HandleConnectionUpdate(bool available) { }
}
