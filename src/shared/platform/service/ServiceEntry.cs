using System.Net;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;

namespace Shared.Platform.Service;

/// <summary>Accepts connections, passes each handshake to the entry, and the following calls to the router that it returns.</summary>
public sealed class ServiceEntry<TUser, THello, TContext>(
    IServiceListenerConfig config, IServiceEntry<TUser, THello, TContext> entry, IServiceProtocol protocol, TimeProvider time)
        : IServerEntry
{
    private readonly FairTurns _smallCalls = new(config.MostSmallCalls);
    private readonly FairTurns _largeCalls = new(config.MostLargeCalls);
    private readonly CreationPolicy<IServerEntry, IServer> _listenPolicy =
        new(new ServerFactory(config.ServerConfig), config.RetryPolicy, time);
    private readonly TaskCompletionSource<EndPoint> _endPoint = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>A task that ends when the server listens, with its address.</summary>
    public Task<EndPoint> EndPoint => _endPoint.Task;

    /// <summary>Accepts connections until the token is cancelled. Connections that are open then aren't closed.</summary>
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
        config.ConnectionLimits.Add(connection, connection.Origin);
        return new Client(connection, entry, protocol, config, PickTurns);
    }

    /// <summary>Returns the limit for small or for large calls. They are separate, so that small calls never wait for large ones.</summary>
    private FairTurns PickTurns(bool isLarge) => isLarge ? _largeCalls : _smallCalls;

    private sealed class Client(IConnection connection, IServiceEntry<TUser, THello, TContext> entry, IServiceProtocol protocol,
        IServiceListenerConfig config, Func<bool, FairTurns> pickTurns) : IMessageListener, IClient
    {
        /// <summary>The limit for a handshake in bytes. It is low, because anybody can send one.</summary>
        private const int MaxHandshakeSize = 8 * 1024;

        private readonly ConnectionLimits _limits = config.ConnectionLimits;
        private readonly ExecQueue _sends = new(anyThread: true);

        /// <summary>
        /// Closes the connection if the handshake doesn't come in time. Disposed of with the connection, or a flood of connections would
        /// leave too many timers.
        /// </summary>
        private readonly Timer _patience = new(_ => connection.Dispose(), null, config.HandshakeTimeout, Timeout.InfiniteTimeSpan);
        private Router? _router;

        /// <summary>The turn of the call that is being processed.</summary>
        private Turn? _turn;

        public int PartsCount => ServiceProtocol.MessageParts;
        public int MaxMessageSize => _router is null ? MaxHandshakeSize : protocol.Decoder.MaxMessageSize;

        /// <summary>
        /// Takes the next call of a connection only after the answer to the previous one was sent. So neither a client that sends a
        /// thousand calls at once nor one that never reads its answers can fill the server's memory.
        /// </summary>
        public async Task WhenReady(IReadOnlyList<ArraySegment<byte>> chunks, CancellationToken closed)
        {
            _limits.Use(connection);
            if (_router is null) return;            // The message is the handshake, which needs no turn.
            if (_turn is { } last) await last.HasEnded.WaitAsync(closed).ConfigureAwait(false);
            await _sends.AppendTask(() => null).WaitAsync(closed).ConfigureAwait(false);
            var isLarge = protocol.GetSize(chunks) > config.LargestSmallCall
                || await _router.GetStateSize().ConfigureAwait(false) > config.LargestSmallState;
            _turn = new Turn(await pickTurns(isLarge).Take(connection.Origin, closed).ConfigureAwait(false));
        }

        public void HandleMessage(IReadOnlyList<ArraySegment<byte>> chunks)
        {
            try
            {
                if (_router is null && protocol.GetSize(chunks) > MaxHandshakeSize)
                    throw new InvalidDataException("The handshake is too long.");
                var (id, message) = protocol.Decode(chunks);
                if (id == 0)
                {
                    if (_router is not null) throw new ServiceException.UnexpectedHandshake(message);
                    _router = new Router(this, protocol.Filter.Filter<THello>(message), entry);
                    _patience.Dispose();
                }
                else
                {
                    if (id < 0 || _router is null) throw new ServiceException.UnexpectedCall(id, message);
                    _router.ProcessCall(message, new Response(this, id));
                }
            }
            catch
            {
                EndCall();
                throw;
            }
        }

        /// <summary>Ends the current call, so that the next one can begin.</summary>
        public void EndCall() => Interlocked.Exchange(ref _turn, null)?.End();

        public void HandleLoad(int bytes) => _limits.Hold(connection, bytes);

        public void HandleDisconnection()
        {
            _patience.Dispose();
            _limits.Remove(connection);
            _router?.ProcessDisconnection();
        }

        public void Pause() => connection.Pause();
        public void Resume() => connection.Resume();
        public Task Emit<TEvent>(TEvent evt) => Send(evt, 0);

        public void Dispose()
        {
            connection.Dispose();
            EndCall();
        }

        public Task Send<T>(T message, long id)
        {
            var parts = protocol.Encode(protocol.Filter.Filter<T>(message), id);
            return _sends.AppendTask(() => connection.Send(parts));
        }
    }

    /// <summary>The right of one call to run, among the limited number of calls that run at the same time.</summary>
    private sealed class Turn(Action end)
    {
        private readonly TaskCompletionSource _end = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Task HasEnded => _end.Task;

        public void End()
        {
            end();
            _end.SetResult();
        }
    }

    /// <summary>Queues the calls of a connection while it is being authenticated, and keeps them in order.</summary>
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

        public async Task<int> GetStateSize()
        {
            try { return await _router.ConfigureAwait(false) is { } router ? router.StateSize : 0; }
            catch (Exception e)
            {
                GiveUp(e);
                return 0;
            }
        }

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
                else _client.EndCall();     // The client was refused: there is no answer.
            }
            catch (Exception e) { GiveUp(e); }
        });

        // Disconnects the client, so that it tries again immediately. If it stayed connected, it would wait a minute for an answer.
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

        public void Reply<TMsg>(TMsg msg)
        {
            var answered = Interlocked.Exchange(ref _id, 0);
            try { client.Send(msg, answered); }
            finally
            {
                if (answered != 0) client.EndCall();
            }
        }
    }
}
