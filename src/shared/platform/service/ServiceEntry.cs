using System.Collections.Concurrent;
using System.Net;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;

namespace Shared.Platform.Service;

/// <summary>Accepts connections, lets the entry look at each handshake, and brings the calls that follow to its router.</summary>
public sealed class ServiceEntry<TUser, THello, TContext>(
    IServiceListenerConfig config, IServiceEntry<TUser, THello, TContext> entry, IServiceProtocol protocol, TimeProvider time)
        : IServerEntry
{
    /// <summary>Silent connections must not take all file handles: when so many have come after it, one is closed early.</summary>
    private const int MostNewcomers = 400;

    private readonly ConcurrentQueue<Client> _newcomers = new();
    private readonly CreationPolicy<IServerEntry, IServer> _listenPolicy =
        new(new ServerFactory(config.ServerConfig), config.RetryPolicy, time);
    private readonly TaskCompletionSource<EndPoint> _endPoint = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Where the server listens, once it does.</summary>
    public Task<EndPoint> EndPoint => _endPoint.Task;

    /// <summary>Serves until the token is cancelled. Connections that are open then stay so.</summary>
    public async Task Listen(CancellationToken token)
    {
        try
        {
            using var server = await _listenPolicy.Create(this, token).ConfigureAwait(false);
            using var stop = token.Register(server.Dispose);
            _endPoint.TrySetResult(server.EndPoint);
            await server.Listen().ConfigureAwait(false);
        }
        catch (Exception e)
        {
            _endPoint.TrySetException(e);
            if (!token.IsCancellationRequested) throw;
        }
    }

    public IMessageListener HandleConnection(IConnection connection)
    {
        var client = new Client(connection, entry, protocol);
        _newcomers.Enqueue(client);
        if (_newcomers.Count > MostNewcomers && _newcomers.TryDequeue(out var oldest)) oldest.CloseIfSilent();
        _ = Task.Delay(config.HandshakeTimeout).ContinueWith(_ => client.CloseIfSilent(), TaskScheduler.Default);
        return client;
    }

    private sealed class Client(IConnection connection, IServiceEntry<TUser, THello, TContext> entry, IServiceProtocol protocol)
        : IMessageListener, IClient
    {
        // Far more than any game needs. Without an end, whoever only asks and never reads would fill the server's memory.
        private const int MostUnanswered = 1000;

        private readonly ExecQueue _sends = new(anyThread: true);
        private int _unanswered;
        private Router? _router;

        public int PartsCount => ServiceProtocol.MessageParts;
        public int MaxMessageSize => protocol.Decoder.MaxMessageSize;

        public void CloseIfSilent()
        {
            if (Volatile.Read(ref _router) is null) Dispose();
        }

        public void HandleMessage(IReadOnlyList<ArraySegment<byte>> chunks)
        {
            var (id, message) = protocol.Decode(chunks);
            if (id == 0)
            {
                if (_router is not null) throw new ServiceException.UnexpectedHandshake(message);
                _router = new Router(this, protocol.Filter.Filter<THello>(message), entry);
            }
            else
            {
                if (id < 0 || _router is null || Interlocked.Increment(ref _unanswered) > MostUnanswered)
                {
                    throw new ServiceException.UnexpectedCall(id, message);
                }
                _router.ProcessCall(message, new Response(this, id));
            }
        }

        public void HandleDisconnection() => _router?.ProcessDisconnection();

        public void Pause() => connection.Pause();
        public void Resume() => connection.Resume();
        public void Dispose() => connection.Dispose();
        public Task Emit<TEvent>(TEvent evt) => Send(evt, 0);

        public Task Send<T>(T message, long id)
        {
            var parts = protocol.Encode(protocol.Filter.Filter<T>(message), id);
            return _sends.AppendTask(async () =>
            {
                await connection.Send(parts).ConfigureAwait(false);
                if (id != 0) Interlocked.Decrement(ref _unanswered);
            });
        }
    }

    /// <summary>Keeps the calls of a connection in order while its caller is still being looked at.</summary>
    private sealed class Router : IServiceRouter
    {
        private readonly ExecQueue _calls = new(anyThread: true);
        private readonly Client _client;
        private readonly Task<IServiceRouter?> _router;

        public Router(Client client, THello handshake, IServiceEntry<TUser, THello, TContext> entry)
        {
            _client = client;
            _client.Pause();
            _router = Open(handshake, entry);
        }

        public void ProcessCall(object call, IResponse reply) => Enqueue(router => router.ProcessCall(call, reply));
        public void ProcessDisconnection() => Enqueue(router => router.ProcessDisconnection());

        private async Task<IServiceRouter?> Open(THello handshake, IServiceEntry<TUser, THello, TContext> entry)
        {
            try { return entry.Extend(_client, await entry.Authenticate(handshake).ConfigureAwait(false)); }
            catch (Exception e)
            {
                GiveUp(e);
                return null;
            }
        }

        private void Enqueue(Action<IServiceRouter> work) => _calls.AppendTask(async () =>
        {
            try
            {
                if (await _router.ConfigureAwait(false) is { } router) work(router);
            }
            catch (Exception e) { GiveUp(e); }
        });

        // Calls have no time-out: a client that gets no answer would wait for ever, one that is cut off tries again.
        private void GiveUp(Exception e)
        {
            // A handshake that arrives while the server stops is no fault.
            if (e is not ObjectDisposedException) Log.Error(e);
            _client.Dispose();
        }
    }

    private sealed class Response(Client client, long id) : IResponse
    {
        private long _id = id;

        public void Reply<TMsg>(TMsg msg) => client.Send(msg, Interlocked.Exchange(ref _id, 0));
    }
}
