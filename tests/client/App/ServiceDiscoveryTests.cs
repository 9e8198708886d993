/*
 * Tests how the address of a game server is looked up and remembered, against a DNS server that
 * this class plays itself on a loopback UDP socket. A test fills _servers, then Start begins
 * Answer in the background and returns a ServiceDiscovery that sends its queries to that socket.
 * The instances made in one test share _preferences, so one can read what another has remembered.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;
using DnsClient;
using Game.App;
using Moxa.Engine.Storage;

namespace ClientTests;

public sealed class ServiceDiscoveryTests : IDisposable
{
    private readonly UdpClient _nameServer = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly Preferences _preferences = new();
    private (string Host, ushort Port, ushort Weight)[] _servers = [];
    private int _asked;

    public void Dispose() => _nameServer.Dispose();

    private ServiceDiscovery Start()
    {
        // Each Start pays for one reply, so a second query to the same socket needs another Start.
        Background.Run(Answer);
        return new("_left._production.moxa.example", _preferences, new LookupClient((IPEndPoint)_nameServer.Client.LocalEndPoint!));
    }

    /// <summary>Answers one query, like a DNS server.</summary>
    private async Task Answer()
    {
        var question = await _nameServer.ReceiveAsync();
        _asked++;
        // The answer repeats the question: its name, type and class.
        var end = Array.IndexOf<byte>(question.Buffer, 0, 12) + 5;
        // The flags 0x81 0x80 mark a response without an error. Byte 7 is the low byte of the
        // answer count, and byte 11 clears the additional records, which were cut off after the
        // question.
        var answer = new List<byte>(question.Buffer[..end]) { [2] = 0x81, [3] = 0x80, [7] = (byte)_servers.Length, [11] = 0 };
        foreach (var (host, port, weight) in _servers)
        {
            // Each label follows its length, and a zero ends the name: "left.moxa.example" takes 5
            // + 5 + 8 + 1 = 19 bytes.
            byte[] target = [.. host.Split('.').SelectMany(part => (byte[])[(byte)part.Length, .. Encoding.ASCII.GetBytes(part)]), 0];
            // 0xC0, 12 points back to the name in the question. Then come type 33 (SRV), class 1,
            // 60 seconds to live, and the length, 6 + 19 = 25 for that host.
            answer.AddRange(
                [0xC0, 12, 0, 33, 0, 1, 0, 0, 0, 60, .. Number(6 + target.Length), 0, 0, .. Number(weight), .. Number(port), .. target]);
        }
        await _nameServer.SendAsync(answer.ToArray(), question.RemoteEndPoint);
    }

    private static byte[] Number(int number)
    {
        var bytes = new byte[2];
        BinaryPrimitives.WriteUInt16BigEndian(bytes, (ushort)number);
        return bytes;
    }

    [Fact]
    public async Task The_server_that_was_found_is_remembered_until_it_is_lost()
    {
        _servers = [("spare.moxa.example", 1, 0), ("left.moxa.example", 7750, 3)];
        Assert.Equal(new DnsEndPoint("left.moxa.example", 7750, AddressFamily.InterNetwork), await Start().DiscoverEndpoint());

        _preferences.Set(ServiceDiscovery.CacheKey, "remembered.moxa.example:77");
        var next = Start();
        Assert.Equal("remembered.moxa.example", ((DnsEndPoint)await next.DiscoverEndpoint()).Host);
        Assert.Equal("left.moxa.example", ((DnsEndPoint)await next.DiscoverEndpoint()).Host);
        Assert.Equal("left.moxa.example:7750", _preferences.Get(ServiceDiscovery.CacheKey));
        // The remembered address cost no query: one came from the first instance, one from the
        // second call on next.
        Assert.Equal(2, _asked);
    }

    [Theory, InlineData("nonsense"), InlineData(":1"), InlineData("host:port"), InlineData("host:99999"), InlineData("a:b:1")]
    public async Task What_cannot_be_remembered_is_looked_up_again(string remembered)
    {
        _preferences.Set(ServiceDiscovery.CacheKey, remembered);
        _servers = [("left.moxa.example", 7750, 1)];
        Assert.Equal("left.moxa.example", ((DnsEndPoint)await Start().DiscoverEndpoint()).Host);
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task Without_a_server_there_is_nothing_to_connect_to(bool isListed)
    {
        // A server of weight 0 counts as none, just like an empty answer.
        if (isListed) _servers = [("asleep.moxa.example", 7750, 0)];
        var e = await Assert.ThrowsAsync<InvalidOperationException>(Start().DiscoverEndpoint);
        Assert.StartsWith("Unable to resolve DNS: ", e.Message);
    }
}
