/*
 * Sends a server what a well-behaved client wouldn't and checks that the damage stays with the
 * sender. The first tests write raw bytes to a socket, with Frame and HelloFrom building valid
 * parts to mix with invalid ones. The later tests use a TestDevice and exceed a limit on time,
 * town size, connections or disk space, mostly on a second server that StartSecond creates with
 * changed options. After every test, DisposeAsync lets another player start and sync on the first
 * server.
 */
using System.Net;
using System.Net.Sockets;
using Game.Protobuf;
using Moxa.Server;
using Shared.App.Features.Config;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.Platform.Service.Protocol;
using Shared.Tutorial;
using Shared.Utilities;

namespace ServerTests;

/// <summary>Invalid messages end at most the connection of the client that sends them.</summary>
public sealed class BadInputTests : IAsyncLifetime
{
    private readonly ServiceProtocol _protocol = new(new RpcMessageFormat(), new RpcResponseFilter.Client());
    /// <summary>
    /// Set by InitializeAsync before the test runs. The test framework creates an instance for each
    /// test, so each has a server of its own.
    /// </summary>
    private TestServer _server = null!;

    public async ValueTask InitializeAsync() => _server = await TestServer.Start();

    /// <summary>Checks that other players can still play.</summary>
    public async ValueTask DisposeAsync()
    {
        using (var device = new TestDevice(_server, "Lucky")) await (await device.Start()).Sync();
        _server.Dispose();
    }

    private byte[] Hello => HelloFrom("Stranger");
    /// <summary>
    /// A handshake is the first message on a connection and has the id 0.
    /// </summary>
    private byte[] HelloFrom(string player) => Frame(new RpcHandshake(PlayerProgress.CreateLocal(player), new Version(1, 0)), 0);
    private byte[] Frame<T>(T message, long id) => Frame(_protocol.Encode(message, id));
    /// <summary>
    /// Puts the length of each part in four bytes before it: on a little-endian machine a part of
    /// three bytes becomes 03 00 00 00 and the three bytes.
    /// </summary>
    private static byte[] Frame(params byte[][] parts) =>
        [.. parts.SelectMany(part => (byte[])[.. BitConverter.GetBytes(part.Length), .. part])];

    /// <summary>
    /// "no game" has no arm of its own in the switch below and takes the last one. A misspelt name
    /// would do the same without notice.
    /// </summary>
    public static TheoryData<string> Messages =>
    [
        "noise", "length", "bomb", "early call", "negative id", "second hello", "unknown type", "no game", "wrong hello",
        "other type", "long name", "long message", "long hello", "many commands",
    ];

    [Theory, MemberData(nameof(Messages))]
    public async Task Ends_the_connection(string kind)
    {
        var noise = new byte[2000];
        // The fixed seed sends the same noise in every run.
        new Rand(7).NextBytes(noise);
        // Messages built by hand have three parts: eight bytes of id, the compressed name of the
        // type and the compressed content.
        byte[] name = CompressionUtils.Compress("Shared.App.Rpc.RpcHandshake"u8.ToArray());
        // "length" announces 2147483647 bytes, "long message" 50 million after a hello and "long
        // hello" 10,000 before one, and none of them sends the rest. So the server must judge by
        // the length and not wait for the data. "bomb" is small when sent but unpacks to 200
        // million bytes. "many commands" splits 2000 bytes into 1000 pairs and repeats each 100
        // times, which makes 100,000 commands.
        byte[] message = kind switch
        {
            "noise" => noise,
            "length" => [.. Hello, 0xFF, 0xFF, 0xFF, 0x7F],
            "bomb" => Frame(new byte[8], name, CompressionUtils.Compress(new byte[200_000_000])),
            "early call" => Frame(new GetStateCall(), 1),
            "negative id" => [.. Hello, .. Frame(new GetStateCall(), -1)],
            "second hello" => [.. Hello, .. Hello],
            "unknown type" => Frame(new byte[8], CompressionUtils.Compress("System.IO.File"u8.ToArray()), []),
            "wrong hello" => Frame(new GetStateCall(), 0),
            "other type" => [.. Hello, .. Frame(new CommandBatch(null, []), 1)],
            "long name" => [.. Hello, .. Frame(BitConverter.GetBytes(1L), CompressionUtils.Compress(new byte[100_000]), [])],
            "long message" => [.. Hello, .. BitConverter.GetBytes(50_000_000)],
            "long hello" => BitConverter.GetBytes(10_000),
            "many commands" => [.. Hello, .. Frame(new ExecuteBatchCall(new(null, [.. noise.Chunk(2).SelectMany(
                data => Enumerable.Repeat(new CommandPack(data, "", null), 100))])), 1)],
            _ => Frame(new RpcHandshake(), 0),
        };
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(_server.EndPoint, TestContext.Current.CancellationToken);
        await socket.SendAsync(message, TestContext.Current.CancellationToken);
        await UntilClosed(socket);
    }

    private static async Task UntilClosed(Socket socket)
    {
        // Receiving 0 bytes means that the other side has closed the connection. An answer from
        // the server would give 1 and fail the test.
        try { Assert.Equal(0, await socket.ReceiveAsync(new byte[1], TestContext.Current.CancellationToken)); }
        catch (SocketException) { }         // The server closed the connection before it had read everything.
    }

    [Fact]
    public async Task Commands_that_cant_be_read_are_refused()
    {
        using var device = new TestDevice(_server, "Stranger");
        var game = await device.Start();
        var feature = device.Environment.GetGameFeature(device.LocalProgress);
        // A real command, so that in the packs below the name of the type is what is wrong.
        var good = ProtoSerializer.Instance.Serialize(game.Context.GetPendingCommands()[0]);
        // In turn: unreadable bytes, two types that exist but aren't commands, and a pack with
        // nothing in it. Each is sent in a batch of its own, so each refusal is checked
        // separately.
        foreach (var pack in new CommandPack[] { new([1, 2, 3], "Shared.Game.Commands.Command", null), new(good, "System.String", null), new(good, "Shared.Player.PlayerState", null), new() })
        {
            await Assert.ThrowsAsync<Shared.App.AppException.RemoteException>(() => feature.ExecuteCommand(new CommandBatch(null, [pack])));
        }
    }

    [Theory]
    [InlineData("years"), InlineData("future"), InlineData("last date"), InlineData("to and fro"), InlineData("long mark")]
    public async Task A_batch_that_asks_too_much_is_refused_whole(string kind)
    {
        using var server = await StartSecond(options => options with { MaxTownSize = 512 * 1024 });
        using var device = new TestDevice(_server.Time, () => server.EndPoint, "Stranger");
        var game = await device.Start();
        await game.Sync();
        var (area, now) = (game.Context.Player.GameArea, _server.Time.Now.UtcDateTime);
        // "to and fro" switches 100 times between midnight and the second before it: i = 0 gives
        // -1 second and i = 1 gives 0. The other kinds exceed a limit with a single command: a
        // span of ten years, a date far ahead, the last date there is, or a text of 100,000
        // characters.
        Command[] commands = kind switch
        {
            "years" => [new UpdateGameArea(TimeSpan.FromDays(3650)) { GameAreaTime = now }],
            "future" => [Mark(now.AddYears(300))],
            "last date" => [Mark(DateTime.MaxValue)],
            "to and fro" => [.. Enumerable.Range(0, 100).Select(i => Mark(now.Date.AddSeconds(i % 2 - 1)))],
            _ => [Mark(now, new string('x', 100_000))],
        };
        // A harmless command goes first. If the server carried out commands until it met the bad
        // one, this mark would remain.
        commands = [Mark(now, "first"), .. commands];
        // The numbers continue the area's own, so with 7 as the last they are 8, 9 and so on. A
        // gap can't be the reason for the refusal.
        for (var i = 0; i < commands.Length; i++) commands[i].SequenceNumber = area.LastSequenceNumber + 1 + i;

        var feature = device.Environment.GetGameFeature(device.LocalProgress);
        await Assert.ThrowsAsync<Shared.App.AppException.RemoteException>(
            () => feature.ExecuteCommand(game.Context.Player.PackCommandBatch(commands)));
        // Without its player, the device has to start from what the server has stored.
        device.Player = null;
        Assert.False((await device.Start()).Context.Player.GameArea.View.IsMarked("first"));

        static Command Mark(DateTime time, string name = "mark") => new ViewState.Mark(name) { GameAreaTime = time };
    }

    [Fact]
    public async Task A_player_who_returns_after_years_is_served()
    {
        using var server = await StartSecond(options => options with { MaxTownSize = 512 * 1024 });
        using var device = new TestDevice(_server.Time, () => server.EndPoint, "Sleeper");
        await (await device.Start()).Sync();
        // Both servers and the device share this clock, so the years pass for all of them at once.
        _server.Time.Now += TimeSpan.FromDays(800);
        var game = await device.Start();
        await game.Sync();
        // An empty list means that the server has accepted everything, including the time that was
        // caught up.
        Assert.Empty(game.Context.GetPendingCommands());
    }

    [Fact]
    public async Task The_longest_leap_of_a_devices_clock_is_accepted()
    {
        using var server = await StartSecond(options => options with { MaxTownSize = 512 * 1024 });
        using var device = new TestDevice(_server.Time, () => server.EndPoint, "Leaper");
        var game = await device.Start();
        // The device's game advances by a day and then by 5000 days before anything is sent.
        foreach (var days in (int[])[1, 5000]) game.Tick(TimeSpan.FromDays(days));
        await game.Sync();
        Assert.Empty(game.Context.GetPendingCommands());
    }

    /// <summary>
    /// The second server shares the clock but has its own folder below the first one's. Within a
    /// test, a server started after another has been disposed finds that one's data there.
    /// </summary>
    private Task<GameServer> StartSecond(Func<ServerOptions, ServerOptions> change) => GameServer.Start(
        change(_server.Options with { DataFolder = Path.Combine(_server.Options.DataFolder, "second") }), _server.Time);

    [Theory]
    [InlineData("silent"), InlineData("hello"), InlineData("slow hello"), InlineData("http"), InlineData("slow http")]
    public async Task Of_many_idle_connections_the_oldest_are_closed(string kind)
    {
        using var server = await StartSecond(options => options with { MaxConnections = 20 });
        using var device = new TestDevice(_server.Time, () => server.EndPoint, "Lucky");
        var game = await device.Start();
        var state = await device.Environment.GetGameFeature(device.LocalProgress).FetchState();
        // The address is fetched before the crowd arrives, because it takes a working connection.
        var design = new Uri(state.ConfigUrl + device.Design!.ModelVersion);
        // The design data is served over HTTP on a port of its own, so the http kinds crowd that
        // port and the others the game's.
        var target = kind.EndsWith("http", StringComparison.Ordinal) ? new IPEndPoint(IPAddress.Loopback, design.Port) : server.EndPoint;
        // Twice as many as the server allows.
        var sockets = Enumerable.Range(0, 40)
            .Select(_ => new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp)).ToList();
        foreach (var (i, socket) in sockets.Index())
        {
            await socket.ConnectAsync(target, TestContext.Current.CancellationToken);
            // "silent" and "http" say nothing at all, and the slow kinds stop in the middle of a
            // message.
            byte[] said = kind switch
            {
                "hello" => HelloFrom($"{i}"),
                "slow hello" => Hello[..9],
                "slow http" => "GET /"u8.ToArray(),
                _ => [],
            };
            await socket.SendAsync(said, TestContext.Current.CancellationToken);
        }
        // The first socket is the oldest and must be closed within eight seconds, while this side
        // keeps all of them open.
        await UntilClosed(sockets[0]).WaitAsync(TimeSpan.FromSeconds(8), TestContext.Current.CancellationToken);

        // The player's connection was closed, too, and reconnects by itself.
        Assert.NotNull(game.Update(new ViewState.Mark("later")));
        while (game.Context.GetPendingCommands().Length > 0) await game.Sync();
        using var client = new HttpClient();
        // The download has to work although the idle sockets haven't been given up by the client.
        Assert.NotEmpty(await client.GetByteArrayAsync(design, TestContext.Current.CancellationToken));
        sockets.ForEach(socket => socket.Dispose());
    }

    [Fact]
    public async Task A_town_doesnt_grow_far_beyond_play_but_a_larger_one_goes_on()
    {
        using (var limited = await StartSecond(options => options with { MaxTownSize = 20_000 }))
        {
            using var device = new TestDevice(_server.Time, () => limited.EndPoint, "Stranger");
            // Three marks of 7900 characters exceed the limit of 20,000, and one alone fits. The
            // refused batch also loses its short first mark, hence the pair of equal values.
            Assert.Equal((false, false), await Fill(device, marks: 3));
            Assert.Equal((true, true), await Fill(device, marks: 1));
        }
        using (var open = await StartSecond(options => options))
        {
            using var device = new TestDevice(_server.Time, () => open.EndPoint, "Collector");
            // Ten marks take about 79,000 characters, which makes a town that is already too large
            // for the next server.
            Assert.Equal((true, true), await Fill(device, marks: 10));
        }
        using (var limited = await StartSecond(options => options with { MaxTownSize = 20_000 }))
        {
            using var device = new TestDevice(_server.Time, () => limited.EndPoint, "Collector");
            // The Collector's town is beyond the limit when this server loads it. Two more marks
            // are still accepted, but 60, about 474,000 characters, aren't.
            Assert.Equal((true, true), await Fill(device, marks: 2));
            Assert.Equal((false, false), await Fill(device, marks: 60));
        }
    }

    [Theory, InlineData(0.7, true), InlineData(0.3, false)]
    public async Task On_a_nearly_full_disk_those_who_have_a_town_play_on(double left, bool canBegin)
    {
        var server = await StartSecond(options => options with { MaxTownSize = 512 * 1024 });
        using var old = new TestDevice(_server.Time, () => server.EndPoint, "Old");
        var game = await old.Start();
        game.Update(new ViewState.Mark(Noise(0)));      // The town takes 8 KB, more than after a year of play.
        await game.Sync();
        // The next server uses the same folder, so this one has to let go of it first.
        server.Dispose();

        // Sets the reserve so that the free space is the given share of it. With 0.7 and 70 GB
        // free, the reserve is 100 GB. The real disk isn't filled.
        var reserve = (long)(new DriveInfo(_server.Options.DataFolder).AvailableFreeSpace / left);
        server = await StartSecond(options => options with { MaxTownSize = 512 * 1024, DiskReserve = reserve });
        using var end = server;
        game = await old.Start();
        game.Update(new ViewState.Mark("step"));
        await game.Sync();
        // A small step of an existing town is stored even with the reserve undercut.
        Assert.Empty(game.Context.GetPendingCommands());

        // While the disk is nearly full, the server refuses new towns, and towns that grow large. Their commands stay on the device.
        for (var i = 1; i <= 8; i++) game.Update(new ViewState.Mark(Noise(i)));
        // The refusal doesn't make Sync throw. It shows in the eight commands that are still
        // pending and in the game that goes on.
        await game.Sync();
        Assert.Equal(8, game.Context.GetPendingCommands().Length);
        Assert.False(game.Lifecycle.IsCompleted);

        using var newcomer = new TestDevice(_server.Time, () => server.EndPoint, "New");
        // With 0.3 a new player can't even start. With 0.7 the start works, but the commands stay
        // pending, as the new town isn't stored.
        if (!canBegin)
        {
            await Assert.ThrowsAnyAsync<Exception>(newcomer.Start);
            return;
        }
        game = await newcomer.Start();
        await game.Sync();
        Assert.NotEmpty(game.Context.GetPendingCommands());
        Assert.False(game.Lifecycle.IsCompleted);
    }

    /// <summary>Returns a text that takes 5 KB even when it is compressed.</summary>
    private static string Noise(int seed)
    {
        var noise = new byte[5000];
        new Random(seed).NextBytes(noise);
        // Base64 turns the 5000 bytes into 6668 characters. Random bytes leave a compressor little
        // to save, and each seed gives another text.
        return Convert.ToBase64String(noise);
    }

    /// <summary>Sends one command with a short mark and then many with long marks, all in one batch.</summary>
    /// <returns>Whether the server accepted the batch, and whether it has stored the short mark.</returns>
    private static async Task<(bool, bool)> Fill(TestDevice device, int marks)
    {
        device.Player = null;
        var game = await device.Start();
        await game.Sync();
        // The number in the name tells the calls for one player apart: "first of 1" can't be
        // mistaken for a mark left by a call with 3.
        var (player, first) = (game.Context.Player, $"first of {marks}");
        var longMarks = Enumerable.Range(0, marks).Select(i => new ViewState.Mark($"{marks} {i} {new string('x', 7900)}"));
        Command[] commands = [new ViewState.Mark(first), .. longMarks];
        // The commands aren't played on the device, so they get here the number and time that the
        // server expects next.
        foreach (var (i, command) in commands.Index())
            (command.SequenceNumber, command.GameAreaTime) = (player.GameArea.LastSequenceNumber + 1 + i, player.GameArea.CurrentTime);

        var wasTaken = true;
        // Counts only the server's refusal as a no. Any other exception fails the test.
        try { await device.Environment.GetGameFeature(device.LocalProgress).ExecuteCommand(player.PackCommandBatch(commands)); }
        catch (Shared.App.AppException.RemoteException) { wasTaken = false; }
        // The device gives up its player, so the answer comes from the server's copy of the town.
        device.Player = null;
        return (wasTaken, (await device.Start()).Context.Player.GameArea.View.IsMarked(first));
    }

    /// <summary>
    /// An IPv6 address has colons of its own and needs brackets in a URL to be told apart from the
    /// port.
    /// </summary>
    [Theory, InlineData("localhost", "localhost"), InlineData("::1", "[::1]")]
    public async Task The_design_data_is_found_under_the_name_of_the_machine(string name, string host)
    {
        using var server = await StartSecond(options => options with { HostName = name });
        using var device = new TestDevice(_server.Time, () => server.EndPoint, "Lucky");
        var state = await device.Environment.GetGameFeature(device.LocalProgress).FetchState();
        Assert.StartsWith($"http://{host}:", state.ConfigUrl, StringComparison.Ordinal);
        // Loads the data from that address, so the name isn't just well formed but leads to the
        // server.
        Assert.NotEmpty(await new ResourceProvider(state.ConfigUrl).LoadResource(state.Blob!.ModelVersion!));
    }

    [Theory]
    [InlineData("../players.db"), InlineData("%2e%2e/players.db"), InlineData("..%2fplayers.db"), InlineData(""), InlineData("0")]
    public async Task Only_the_design_data_can_be_downloaded(string version)
    {
        using var device = new TestDevice(_server, "Stranger");
        await device.Start();
        using var client = new HttpClient();
        var url = (await device.Environment.GetGameFeature(device.LocalProgress).FetchState()).ConfigUrl;
        // Uri folds a plain ../ before anything is sent, while an escaped slash stays in the path
        // and reaches the server. The empty version and "0" name no design data, and they get the
        // same answer as the paths that lead out of the folder.
        using var response = await client.GetAsync(new Uri(url + version), TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.NotFound, response.StatusCode);
    }
}
