/*
 * Runs real clients against a real server over loopback sockets and checks answers, notifications,
 * lost connections, call order and time-outs. One test object plays the surrounding program for
 * both ends: it supplies the configuration, finds the endpoint, authenticates clients and routes
 * their calls. The constructor starts the server and prepares a client named "Lucky"; a call then
 * travels through its service and the socket to ProcessCall, which notes it in _seen and answers
 * by its type. Tests steer both ends through _target, _answerTimeout and _stateSize, and must set
 * these before the call they are meant to affect. Server work runs beside the test, so tests poll
 * _seen before they judge it.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Shared.App;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.App.Model.Rpc;
using Shared.App.Rpc;
using Shared.Game.Commands;
using Shared.Platform.Execution;
using Shared.Platform.Messages;
using Shared.Platform.Network;
using Shared.Platform.Service;
using Shared.Platform.Service.Protocol;
using Shared.Utilities;
using Token = Shared.Platform.Service.ServiceToken<string, Shared.App.Rpc.RpcHandshake, string>;

namespace SharedTests.Platform;

/// <summary>A client and a server that are connected by real sockets on this machine.</summary>
public sealed class ServiceTests
    : IDisposable, IServiceEntry<string, RpcHandshake, string>, IServiceRouter, IServiceConfig, IServiceListenerConfig
{
    /// <summary>Every delay ends at once, and is noted.</summary>
    private sealed class HastyTime : TimeProvider
    {
        /// <summary>
        /// Holds the due times that were asked for, in milliseconds and in order of creation. One
        /// test compares the whole list, so another timer taken from this provider would show up
        /// there.
        /// </summary>
        public List<double> Waits { get; } = [];

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            // The delay is noted before it is replaced by zero, so a test can check pauses of 1000
            // ms without living through them. The period is passed on unchanged.
            Waits.Add(dueTime.TotalMilliseconds);
            return base.CreateTimer(callback, state, TimeSpan.Zero, period);
        }
    }

    private readonly CancellationTokenSource _stop = new();
    private readonly HastyTime _time = new();
    private readonly ServiceEntry<string, RpcHandshake, string> _entry;
    private readonly Service<RpcHandshake> _service;
    private readonly ConcurrentQueue<string> _seen = [];
    /// <summary>
    /// The server's end of the connection that was accepted last, set by Extend. It is null until a
    /// client has been let in, so tests complete or observe a call before they use it.
    /// </summary>
    private IClient? _client;
    /// <summary>
    /// Where clients connect to; null means the server of this test.
    /// </summary>
    private EndPoint? _target;
    /// <summary>
    /// Long enough that a call which is left unanswered on purpose doesn't time out during a test.
    /// Only the test with the silent server shortens it.
    /// </summary>
    private TimeSpan _answerTimeout = TimeSpan.FromMinutes(1);
    private int _discoveries;
    private int _stateSize;

    public ServiceTests()
    {
        _entry = new(this, this, new ServiceProtocol(new RpcMessageFormat(), new RpcResponseFilter.Server()), _time);
        // The task is dropped because listening lasts until _stop is cancelled. Nobody has to wait
        // here: clients await the server's endpoint when they look it up.
        _ = _entry.Listen(_stop.Token);
        _service = Dial("Lucky");
    }

    public void Dispose()
    {
        // The client goes first, then the server is told to stop. The source is disposed last,
        // because Cancel throws on a disposed source.
        _service.Dispose();
        _stop.Cancel();
        _stop.Dispose();
    }

    /// <summary>
    /// Prepares a client whose handshake carries the player's name, which Authenticate later reads
    /// as PlayerId. The connection is made with the first call and not here, so a test may still
    /// change _target after dialling.
    /// </summary>
    private Service<RpcHandshake> Dial(string player) => new(this,
        new ServiceProtocol(new RpcMessageFormat(), new RpcResponseFilter.Client()),
        new RpcHandshake(PlayerProgress.CreateLocal(player), new Version(1, 4, 2)), _time);

    /// <summary>
    /// Port 0 lets the system pick a free port, so tests can run side by side. The real port is
    /// learned from _entry.EndPoint.
    /// </summary>
    IServerConfig IServiceListenerConfig.ServerConfig { get; } = new ServerConfig(new IPEndPoint(IPAddress.Loopback, 0), 8);
    IEnumerator<int> IServiceListenerConfig.RetryPolicy { get; } = new RetryPolicy(1000, 10, 1000);
    ConnectionLimits IServiceListenerConfig.ConnectionLimits { get; } = new(mostConnections: 100, mostBytes: 1_000_000);
    int IServiceListenerConfig.MostSmallCalls => 8;
    /// <summary>
    /// One enumerator is handed to the clients of this test object. The test with the absent server
    /// sees it give ten pauses of 1000 ms before a call fails.
    /// </summary>
    IEnumerator<int> IServiceConfig.ReconnectPolicy { get; } = new RetryPolicy(1000, 10, 1000);
    TimeSpan IServiceConfig.AnswerTimeout => _answerTimeout;

    async Task<EndPoint> IServiceDiscovery.DiscoverEndpoint()
    {
        // Counted before anything can fail. The client asks again for each attempt, so a changed
        // _target takes effect with the next one.
        _discoveries++;
        return _target ?? await _entry.EndPoint;
    }

    async Task<Token> IServiceEntry<string, RpcHandshake, string>.Authenticate(RpcHandshake handshake)
    {
        // Makes authentication end asynchronously, so the server can't rely on a finished task.
        await Task.Yield();
        // Refused before anything is noted, which is why _seen stays empty for a stranger.
        if (handshake.Progress!.PlayerId == "Stranger") throw new AppException.InvalidHandshake(handshake);
        _seen.Enqueue($"{handshake.Progress} {handshake.AndroidVersion}");
        return new Token(handshake.Progress.PlayerId, handshake, "");
    }

    IServiceRouter IServiceEntry<string, RpcHandshake, string>.Extend(IClient client, Token token)
    {
        // A later connection overwrites an earlier one, so with several clients this is the one
        // that was let in last.
        _client = client;
        client.Resume();
        return this;
    }

    void IServiceRouter.ProcessCall(object call, IResponse reply)
    {
        // Noted before the answer, so that calls which are never answered or which throw can be
        // seen as well.
        _seen.Enqueue(call.GetType().Name);
        switch (call)
        {
            case GetStateCall: reply.ReplyBool(true); break;
            case CheckInboxCall: reply.ReplyVoid(); break;
            case PrepareBatchCall: break;           // This call is never answered.
            case MoveToCall move: reply.ReplyString($"{move.ObsoletePlayer.UserId}'s game"); break;
            // The client is expected to get the message of the inner exception, "no such game",
            // and not "outer".
            case ReplaceWithCall: reply.ReplyError(new InvalidOperationException("outer", new InvalidOperationException("no such game"))); break;
            // Reached by the VoidMessage that Call sends for unknown objects; the exception makes
            // the server end the connection.
            default: throw new InvalidOperationException("lost my way");
        }
    }

    void IServiceRouter.ProcessDisconnection() => _seen.Enqueue("gone");
    int IServiceRouter.StateSize => _stateSize;

    /// <summary>
    /// Service.Call needs the message type at compile time, so the switch recovers it from the
    /// object. Whatever isn't listed goes out as a VoidMessage. That includes PrepareBatchCall, so
    /// tests pass that one to the service directly.
    /// </summary>
    private Task<T> Call<T>(object call) => call switch
    {
        GetStateCall c => _service.Call<GetStateCall, T>(c),
        CheckInboxCall c => _service.Call<CheckInboxCall, T>(c),
        MoveToCall c => _service.Call<MoveToCall, T>(c),
        ReplaceWithCall c => _service.Call<ReplaceWithCall, T>(c),
        _ => _service.Call<VoidMessage, T>(new VoidMessage()),
    };

    [Fact]
    public async Task Each_call_gets_its_own_answer()
    {
        var credentials = new PlayerCredentials("u1", PlayerAccount.Test, "secret");
        // The three calls are started before the first is awaited, so their answers must be
        // matched to the right callers. A void reply arrives as null.
        var state = Call<bool>(new GetStateCall());
        var inbox = Call<object?>(new CheckInboxCall());
        var move = Call<string>(new MoveToCall(credentials));
        Assert.Equal((true, null, "u1's game"), (await state, await inbox, await move));
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(() => Call<string>(new ReplaceWithCall(credentials)));
        Assert.Equal("no such game", error.Message);
        await Assert.ThrowsAsync<AppException.UnknownMessage>(() => Call<string>(new GetStateCall()));        // The answer is a bool.
        // The handshake appears once, so the five calls shared one connection, and neither the
        // remote error nor the misread answer broke it.
        Assert.Equal(["Lucky 1.4.2", "GetStateCall", "CheckInboxCall", "MoveToCall", "ReplaceWithCall", "GetStateCall"], _seen);
    }

    [Fact]
    public async Task Notifications_reach_their_listeners()
    {
        var heard = new TaskCompletionSource<RpcContext>();
        _service.Listen<RpcContext>(heard.SetResult);
        // The notification needs a connection: this call makes one and thereby fills _client.
        await Call<bool>(new GetStateCall());
        await _client!.Emit(new RpcContext(UpdatePolicy.None) { Time = new DateTime(2020, 3, 7, 0, 0, 0, DateTimeKind.Utc) });
        var context = await heard.Task;
        Assert.Equal((UpdatePolicy.None, 2020), (context.UpdatePolicy, context.Time.Year));
    }

    [Fact]
    public async Task A_lost_connection_fails_what_waits_and_the_next_call_connects_again()
    {
        await Call<bool>(new GetStateCall());
        var lost = Call<object?>("something that ends the connection");
        Assert.True(ServiceException.IsConnectionProblem(await Assert.ThrowsAnyAsync<Exception>(() => lost)));
        Assert.True(await Call<bool>(new GetStateCall()));
        // The second handshake proves that the client connected anew, and the failed call isn't
        // repeated after it. "gone" is left out because its place in the order isn't fixed.
        Assert.Equal(["Lucky 1.4.2", "GetStateCall", "VoidMessage", "Lucky 1.4.2", "GetStateCall"], _seen.Where(line => line != "gone"));
    }

    /// <summary>Holds back a call that is about to be sent, and everything behind it.</summary>
    private sealed class Gate(long closedFor) : IMessageFormat
    {
        private readonly RpcMessageFormat _format = new();
        public ManualResetEventSlim Reached { get; } = new();
        public ManualResetEventSlim Open { get; } = new();

        public byte[] EncodeId(long id)
        {
            // Only the chosen id is held; others pass at once. Reached is set before the wait, so
            // a test knows that the sender stands at the gate when it cuts the connection.
            if (id == closedFor)
            {
                Reached.Set();
                Open.Wait();
            }
            return _format.EncodeId(id);
        }

        public byte[] EncodeHead<T>(T msg) => _format.EncodeHead(msg);
        public byte[] EncodeBody<T>(T msg) => _format.EncodeBody(msg);
        public long DecodeId(ArraySegment<byte> id) => _format.DecodeId(id);
        public object DecodeMessage(ArraySegment<byte> head, ArraySegment<byte> body) => _format.DecodeMessage(head, body);
    }

    [Fact]
    public async Task Calls_that_are_given_up_with_a_connection_arent_sent_over_the_next()
    {
        var gate = new Gate(closedFor: 2);
        using var service = new Service<RpcHandshake>(this, new ServiceProtocol(gate, new RpcResponseFilter.Client()),
            new RpcHandshake(PlayerProgress.CreateLocal("Molly"), new Version(1, 0)), _time);
        // Made on a pool thread, because the gate may block whoever encodes the second call, while
        // this method has to go on and open it.
        var calling = Task.Run(() => Enumerable.Range(0, 5).Select(_ => Call()).ToArray(), TestContext.Current.CancellationToken);
        gate.Reached.Wait(TestContext.Current.CancellationToken);
        while (!_seen.Contains(nameof(GetStateCall))) await Task.Delay(1, TestContext.Current.CancellationToken);
        _client!.Dispose();
        await Task.Delay(50, TestContext.Current.CancellationToken);        // Wait until the client has noticed the closed connection.
        gate.Open.Set();
        var calls = await calling;
        await Task.WhenAll(calls);
        // Calls may fail until the client has connected again. The first success ends the loop and
        // is the 1 that is added below.
        while (!await Call()) { }
        // The first call is left out: it went over the first connection, and its answer may or may
        // not have arrived before the cut. If the other four all failed, served is 1, and the
        // server must have seen exactly one call since the last handshake. A call that was given
        // up but still sent would make it two.
        var served = calls.Skip(1).Count(call => call.Result) + 1;
        // Leave out "gone", because the server may notice late that the first connection was closed.
        var seen = _seen.Where(line => line != "gone").Reverse().TakeWhile(line => line == nameof(GetStateCall));
        Assert.Equal(served, seen.Count());

        // Turns each outcome into a bool, so that failed calls don't make WhenAll throw.
        Task<bool> Call() => service.Call<GetStateCall, bool>(new GetStateCall()).ContinueSync(call => call.IsCompletedSuccessfully);
    }

    [Fact]
    public async Task A_thousand_calls_at_once_are_answered_one_after_the_other()
    {
        // The first of these is never answered, so the server must hold back the other 999 of this
        // client, yet still serve another client.
        _ = Enumerable.Range(0, 1000).Select(_ => _service.Call<PrepareBatchCall, object?>(new PrepareBatchCall())).ToArray();
        while (!_seen.Contains(nameof(PrepareBatchCall))) await Task.Delay(1, TestContext.Current.CancellationToken);
        using var other = Dial("Molly");
        for (var i = 0; i < 10; i++) Assert.True(await other.Call<GetStateCall, bool>(new GetStateCall()));
        Assert.Single(_seen, nameof(PrepareBatchCall));
    }

    /// <summary>
    /// A call counts as large through its own size or through the state it works on, and each row
    /// tries one of the two.
    /// </summary>
    [Theory, InlineData(20_000, 0), InlineData(0, 20_000)]
    public async Task Small_calls_dont_wait_for_large_ones(int callSize, int stateSize)
    {
        _stateSize = stateSize;
        var large = new PrepareBatchCall(new CommandBatch(null, [new CommandPack(new byte[callSize], "", null)]));
        var others = Enumerable.Range(0, 10).Select(i => Dial($"{i}")).ToList();
        foreach (var other in others) _ = other.Call<PrepareBatchCall, object?>(large);
        while (!_seen.Contains(nameof(PrepareBatchCall)) || _seen.Count < 11) await Task.Delay(1, TestContext.Current.CancellationToken);
        // Eleven entries are ten handshakes and one large call. The pause gives a second large
        // call time to slip through, which would fail the check at the end.
        await Task.Delay(20, TestContext.Current.CancellationToken);
        // From here on calls are small again, in the second row too.
        _stateSize = 0;
        for (var i = 0; i < 10; i++) Assert.True(await Call<bool>(new GetStateCall()));
        Assert.Single(_seen, nameof(PrepareBatchCall));
        others.ForEach(other => other.Dispose());
    }

    [Fact]
    public async Task A_refused_client_is_disconnected_at_once()
    {
        using var stranger = Dial("Stranger");
        var error = await Assert.ThrowsAnyAsync<Exception>(() => stranger.Call<GetStateCall, bool>(new GetStateCall()));
        Assert.True(ServiceException.IsConnectionProblem(error));
        // Neither a call nor "gone" may be noted for a client that was never let in. Lucky's
        // service hasn't connected either, as it made no call.
        Assert.Empty(_seen);
    }

    [Fact]
    public async Task A_server_that_is_away_is_tried_ten_times()
    {
        // Expects that nothing listens on port 1 of this machine, so each attempt is refused.
        _target = new IPEndPoint(IPAddress.Loopback, 1);
        var error = await Assert.ThrowsAsync<ServiceException.FailedCreation>(() => Call<bool>(new GetStateCall()));
        Assert.True(ServiceException.IsConnectionProblem(new AggregateException(error)));
        Assert.Equal(Enumerable.Repeat(1000.0, 10), _time.Waits);
        Assert.Equal(10, _discoveries);

        _target = null;
        Assert.True(await Call<bool>(new GetStateCall()));
    }

    /// <summary>The large request can't even be sent completely, because the server never reads.</summary>
    [Theory, InlineData(0), InlineData(20_000_000)]
    public async Task A_server_that_accepts_and_never_answers_counts_as_away(int size)
    {
        using var silent = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        silent.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        // Connections are never accepted by this code, but the system completes them from the
        // backlog. The client therefore connects and then waits in vain.
        silent.Listen();
        (_target, _answerTimeout) = (silent.LocalEndPoint, TimeSpan.FromSeconds(0.1));
        using var service = Dial("Molly");
        var noise = new byte[size];
        // Random bytes stay large even if they are compressed on the way, so 20,000,000 of them
        // overfill the socket's buffers. The fixed seed makes each run alike.
        new Rand(7).NextBytes(noise);
        var batch = new CommandBatch(null, [new CommandPack(noise, "", null)]);
        var calls = Enumerable.Range(0, 3).Select(_ => service.Call<ExecuteBatchCall, object?>(new ExecuteBatchCall(batch))).ToArray();
        foreach (var call in calls) Assert.True(ServiceException.IsConnectionProblem(await Assert.ThrowsAnyAsync<Exception>(() => call)));

        (_target, _answerTimeout) = (null, TimeSpan.FromMinutes(1));
        using var next = Dial("Molly");
        Assert.True(await next.Call<GetStateCall, bool>(new GetStateCall()));
    }

    [Fact]
    public async Task Closing_a_service_fails_the_waiting_calls()
    {
        await Call<bool>(new GetStateCall());
        var waiting = _service.Call<PrepareBatchCall, object?>(new PrepareBatchCall());
        while (!_seen.Contains(nameof(PrepareBatchCall))) await Task.Delay(1, TestContext.Current.CancellationToken);
        // The test's own Dispose closes the service a second time, so closing it twice must be
        // allowed.
        _service.Dispose();
        Assert.Equal("Broken call queue", (await Assert.ThrowsAsync<ServiceException.UnavailableConnection>(() => waiting)).Message);
        await Assert.ThrowsAsync<ServiceException.UnavailableConnection>(() => Call<bool>(new GetStateCall()));
    }
}
