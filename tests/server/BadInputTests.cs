using System.Net;
using System.Net.Sockets;
using Game.Protobuf;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Game.Commands;
using Shared.Platform.Service.Protocol;
using Shared.Utilities;

namespace ServerTests;

/// <summary>What strangers send ends their own connection at most.</summary>
public sealed class BadInputTests : IAsyncLifetime
{
    private readonly ServiceProtocol _protocol = new(new RpcMessageFormat(), new RpcResponseFilter.Client());
    private TestServer _server = null!;

    public async ValueTask InitializeAsync() => _server = await TestServer.Start();

    /// <summary>Whatever has been sent, others still play.</summary>
    public async ValueTask DisposeAsync()
    {
        using (var device = new TestDevice(_server, "Lucky")) await (await device.Start()).Sync();
        _server.Dispose();
    }

    private byte[] Hello => Frame(new RpcHandshake(PlayerProgress.CreateLocal("Stranger"), new Version(1, 0)), 0);
    private byte[] Frame<T>(T message, long id) => Frame(_protocol.Encode(message, id));
    private static byte[] Frame(params byte[][] parts) => [.. parts.SelectMany(part => (byte[])[.. BitConverter.GetBytes(part.Length), .. part])];

    public static TheoryData<string> Messages => ["noise", "length", "bomb", "early call", "negative id", "second hello", "unknown type", "no game", "wrong hello"];

    [Theory, MemberData(nameof(Messages))]
    public async Task Ends_the_connection(string kind)
    {
        var noise = new byte[2000];
        new Rand(7).NextBytes(noise);
        byte[] name = CompressionUtils.Compress("Shared.App.Rpc.RpcHandshake"u8.ToArray());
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
            _ => Frame(new RpcHandshake(), 0),
        };
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(_server.EndPoint, TestContext.Current.CancellationToken);
        await socket.SendAsync(message, TestContext.Current.CancellationToken);
        try { Assert.Equal(0, await socket.ReceiveAsync(new byte[1], TestContext.Current.CancellationToken)); }
        catch (SocketException) { }         // It hung up before it had read everything.
    }

    [Fact]
    public async Task Commands_that_cant_be_read_are_refused()
    {
        using var device = new TestDevice(_server, "Stranger");
        var game = await device.Start();
        var feature = device.Environment.GetGameFeature(device.LocalProgress);
        var good = ProtoSerializer.Instance.Serialize(game.Context.GetPendingCommands()[0]);
        foreach (var pack in new CommandPack[] { new([1, 2, 3], "Shared.Game.Commands.Command", null), new(good, "System.String", null), new(good, "Shared.Player.PlayerState", null), new() })
        {
            await Assert.ThrowsAsync<Shared.App.AppException.RemoteException>(() => feature.ExecuteCommand(new CommandBatch(null, [pack])));
        }
    }

    [Theory]
    [InlineData("../players.db"), InlineData("%2e%2e/players.db"), InlineData("..%2fplayers.db"), InlineData(""), InlineData("0")]
    public async Task Only_the_design_data_can_be_downloaded(string version)
    {
        using var device = new TestDevice(_server, "Stranger");
        await device.Start();
        using var client = new HttpClient();
        var url = (await device.Environment.GetGameFeature(device.LocalProgress).FetchState()).ConfigUrl;
        using var response = await client.GetAsync(new Uri(url + version), TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.NotFound, response.StatusCode);
    }
}
