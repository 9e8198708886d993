/*
 * Exercises the TCP server, its connections, the message reader, connecting to several addresses
 * and the connection limits, over loopback sockets where a connection is needed. The test class is
 * also the server's entry: the constructor starts listening, and a dialled socket comes back
 * through HandleConnection, which gives it an Ear. The Ear logs a message as one line, its parts
 * joined by '|', and a disconnection as "gone". Messages arrive outside the test's own flow, so
 * the log is read and written under its lock, and tests wait for a number of lines with Until.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Shared.Platform.Network;

namespace SharedTests.Platform;

public sealed class NetworkTests : IDisposable, IServerEntry
{
    private readonly List<string> _log = [];
    private readonly Server _server;
    private IConnection? _accepted;

    public NetworkTests()
    {
        // Port 0 lets the system pick a free port, which is why Dial asks the server for its end
        // point.
        _server = new Server(new ServerConfig(new IPEndPoint(IPAddress.Loopback, 0), 8), this);
        _ = _server.Listen();
    }

    public void Dispose()
    {
        _accepted?.Dispose();
        _server.Dispose();
    }

    IMessageListener IServerEntry.HandleConnection(IConnection connection)
    {
        // Only the latest connection is kept, enough for tests that dial once and then pause,
        // resume or close the server's side.
        _accepted = connection;
        return new Ear(_log, connection);
    }

    private sealed class Ear(List<string> log, IConnection? connection = null) : IMessageListener
    {
        public int PartsCount => 3;

        public void HandleMessage(IReadOnlyList<ArraySegment<byte>> chunks)
        {
            var line = string.Join('|', chunks.Select(c => Encoding.ASCII.GetString(c)));
            // Pausing comes before logging, so a test that has seen the line knows that Pause was
            // already called. An Ear made without a connection must not be sent such a line.
            if (line.EndsWith("pause", StringComparison.Ordinal)) connection!.Pause();
            Add(line);
        }

        public void HandleDisconnection() => Add("gone");
        private void Add(string line) { lock (log) log.Add(line); }
    }

    /// <summary>
    /// Hands out a copy, so a test can compare it while further lines are being added.
    /// </summary>
    private string[] Log { get { lock (_log) return [.. _log]; } }

    private async Task Until(int count)
    {
        // Gives up after 5000 waits of at least a millisecond, and then shows the lines that did
        // come.
        for (var i = 0; Log.Length < count; i++)
        {
            Assert.True(i < 5000, $"Only this came: {string.Join(", ", Log)}");
            await Task.Delay(1, TestContext.Current.CancellationToken);
        }
    }

    private Socket Dial()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Connect(_server.EndPoint);
        return socket;
    }

    /// <summary>
    /// Puts a four-byte length before each part. An empty part is thus four zero bytes, and three
    /// parts make one message.
    /// </summary>
    private static byte[] Frame(params string[] parts) =>
        [.. parts.SelectMany(part => (byte[])[.. BitConverter.GetBytes(part.Length), .. Encoding.ASCII.GetBytes(part)])];

    [Fact]
    public void Messages_are_the_same_however_the_stream_is_cut()
    {
        byte[] frames = [.. Frame("id", "", new string('x', 5000)), .. Frame("", "a", "b")];
        string[] expected = [$"id||{new string('x', 5000)}", "|a|b"];
        // The frames take 5014 + 14 = 5028 bytes. Cuts 0 to 29 go through the first three lengths,
        // and cuts 4000 to 5027 through the end of the long part and the whole second message.
        foreach (var cut in Enumerable.Range(0, 30).Concat(Enumerable.Range(4000, frames.Length - 4000)))
        {
            Assert.Equal(expected, Read([frames[..cut], frames[cut..]]));
        }
        Assert.Equal(expected, Read(frames.Select(b => new[] { b })));

        static List<string> Read(IEnumerable<byte[]> pieces)
        {
            var reader = new MessageReader(3);
            var messages = new List<string>();
            foreach (var piece in pieces)
            {
                // The free space may be smaller than the piece, so the piece is copied in
                // portions. After each portion the reader is emptied until it returns null, as one
                // portion can complete several messages.
                for (var rest = piece.AsMemory(); rest.Length > 0;)
                {
                    var space = reader.GetFreeSpace();
                    var count = Math.Min(space.Length, rest.Length);
                    rest[..count].CopyTo(space);
                    rest = rest[count..];
                    reader.Add(count);
                    while (reader.TryRead() is { } parts) messages.Add(string.Join('|', parts.Select(c => Encoding.ASCII.GetString(c))));
                }
            }
            return messages;
        }
    }

    [Theory]
    [InlineData(104857601), InlineData(-1)]
    public async Task An_impossible_length_ends_the_connection_once(int length)
    {
        using var socket = Dial();
        // The good message ahead of the bad length must still be delivered.
        socket.Send([.. Frame("a", "b", "c"), .. BitConverter.GetBytes(length)]);
        await Until(2);
        // Receiving 0 bytes means that the server has closed its side.
        Assert.Equal(0, socket.Receive(new byte[1]));
        // Closing a connection that has already ended must not report "gone" again; the delay
        // gives a second report time to show up.
        _accepted!.Dispose();
        await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Equal(["a|b|c", "gone"], Log);
    }

    [Fact]
    public async Task A_paused_connection_keeps_the_rest_for_later()
    {
        using var socket = Dial();
        socket.Send(Frame("a", "b", "pause"));
        await Until(1);
        socket.Send(Frame("a", "b", "2"));
        // Nothing can be awaited for a message that should stay away, so the test allows it some
        // time and then looks.
        await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Single(Log);
        _accepted!.Resume();
        await Until(2);
        socket.Send(Frame("a", "b", "pause"));
        await Until(3);
        _accepted.Dispose();                        // A paused connection needn't be resumed to be closed.
        await Until(4);
        Assert.Equal(["a|b|pause", "a|b|2", "a|b|pause", "gone"], Log);
    }

    [Fact]
    public async Task Of_several_addresses_any_that_answers_will_do()
    {
        // Relies on nothing listening on port 1 of the loopback addresses.
        IPEndPoint[] away = [new(IPAddress.Loopback, 1), new(IPAddress.IPv6Loopback, 1)];
        var server = (IPEndPoint)_server.EndPoint;
        // The address that answers is tried both first and last, so neither a success nor a
        // failure at the start may settle the matter wrongly.
        foreach (var addresses in (IPEndPoint[][])[[server, .. away], [.. away, server]])
        {
            using var socket = await AnyAddress.Connect(addresses, TestContext.Current.CancellationToken);
            Assert.Equal(server, socket.RemoteEndPoint);
        }
        await Assert.ThrowsAsync<SocketException>(() => AnyAddress.Connect(away, TestContext.Current.CancellationToken));
    }

    private sealed class Line(string name, List<string> closed) : IDisposable
    {
        public void Dispose() => closed.Add(name);
    }

    [Fact]
    public void Too_many_connections_end_the_longest_idle_and_too_much_memory_the_largest()
    {
        var closed = new List<string>();
        var limits = new ConnectionLimits(mostConnections: 3, mostBytes: 100);
        var (a, b, c, d) = (new Line("a", closed), new Line("b", closed), new Line("c", closed), new Line("d", closed));
        limits.Add(a, IPAddress.Loopback);
        limits.Add(b, IPAddress.Loopback);
        limits.Add(c, IPAddress.Loopback);
        // Using a makes b the longest idle, so b goes when d arrives as the fourth.
        limits.Use(a);
        Assert.Empty(closed);
        limits.Add(d, IPAddress.Loopback);
        Assert.Equal(["b"], closed);
        limits.Hold(b, 1000);                       // Connection b is closed already.
        limits.Hold(c, 60);
        // 60 + 40 is exactly the limit of 100 and closes nothing. One more byte for d makes 101,
        // and c goes with its 60.
        limits.Hold(a, 40);
        Assert.Equal(["b"], closed);
        limits.Hold(d, 1);
        Assert.Equal(["b", "c"], closed);
        limits.Remove(a);
        // Hold adds to what is held: d now has 1 + 99 = 100, which fits only because c and a no
        // longer count.
        limits.Hold(d, 99);
        Assert.Equal(["b", "c"], closed);
    }

    [Fact]
    public void A_crowd_from_one_origin_pushes_out_only_its_own_connections()
    {
        var closed = new List<string>();
        var limits = new ConnectionLimits(mostConnections: 4, mostBytes: 100);
        var player = new Line("player", closed);
        limits.Add(player, IPAddress.Loopback);
        limits.Hold(player, 40);
        // With the player, three strangers fill the four places, so strangers 3, 4 and 5 each push
        // out the oldest of their own origin.
        for (var i = 0; i < 6; i++)
        {
            var stranger = new Line($"stranger {i}", closed);
            limits.Add(stranger, IPAddress.Broadcast);
            limits.Hold(stranger, 15);
        }
        Assert.Equal(["stranger 0", "stranger 1", "stranger 2"], closed);
        limits.Hold(player, 5);
        limits.Add(new Line("other player", closed), IPAddress.Any);
        Assert.Equal("stranger 3", closed[^1]);
        var greedy = new Line("greedy", closed);
        limits.Add(greedy, IPAddress.Broadcast);
        // Now 45 + 15 + 41 = 101 bytes are held. The player's 45 is the largest single share, but
        // the strangers' origin holds 56 together, so its largest connection goes.
        limits.Hold(greedy, 41);
        Assert.Equal(["stranger 4", "greedy"], closed[^2..]);
    }

    [Fact]
    public async Task A_large_message_arrives_whole()
    {
        // This side's Ear has a log of its own, so its disconnection can't mix with the lines
        // awaited from the server's side.
        using var connection = new Connection(Dial(), new Ear([]));
        var large = new byte[5_000_000];
        Array.Fill(large, (byte)'m');
        await connection.Send([[], large, "!"u8.ToArray()]);
        await Until(1);
        Assert.Equal($"|{new string('m', large.Length)}|!", Log[0]);
        connection.Dispose();
        await Assert.ThrowsAsync<NetworkException.FailedSend>(() => connection.Send([[], [], []]));
    }
}
