using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Shared.Platform.Logger;
using Shared.Utilities;

namespace Shared.Platform.Network;

/// <summary>Knows where the server is.</summary>
public interface IServiceDiscovery
{
    Task<EndPoint> DiscoverEndpoint();
}

/// <summary>Finds the server and connects to one of its addresses.</summary>
public sealed class ConnectionFactory(IServiceDiscovery serviceDiscovery) : IAsyncFactory<IMessageListener, IConnection>
{
    public async Task<IConnection> Create(IMessageListener args, CancellationToken token)
    {
        var candidates = await Resolve(await Discover().ConfigureAwait(false), token).ConfigureAwait(false);
        var target = candidates.RandomOrDefault() ?? throw new NetworkInformationException((int)SocketError.HostNotFound);
        var socket = new Socket(target.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            await socket.ConnectAsync(target, token).ConfigureAwait(false);
            return new Connection(socket, args);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private async Task<EndPoint> Discover()
    {
        try { return await serviceDiscovery.DiscoverEndpoint().ConfigureAwait(false); }
        catch (Exception e)
        {
            Log.Error(e);
            throw new NetworkInformationException((int)SocketError.HostNotFound);
        }
    }

    private static async Task<IPEndPoint[]> Resolve(EndPoint endpoint, CancellationToken token) => endpoint switch
    {
        IPEndPoint address => [address],
        DnsEndPoint name =>
            [.. (await Dns.GetHostAddressesAsync(name.Host, token).ConfigureAwait(false)).Select(a => new IPEndPoint(a, name.Port))],
        _ => throw new NetworkInformationException((int)SocketError.AddressFamilyNotSupported),
    };
}
