/*
 * Asks the service discovery for the server's endpoint on each Create, connects to one of its
 * addresses, and wraps the socket in a Connection that reports to the given listener.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Shared.Platform.Logger;
using Shared.Utilities;

namespace Shared.Platform.Network;

/// <summary>Finds the address of the server.</summary>
public interface IServiceDiscovery
{
    Task<EndPoint> DiscoverEndpoint();
}

/// <summary>Finds the server and connects to it.</summary>
public sealed class ConnectionFactory(IServiceDiscovery serviceDiscovery) : IAsyncFactory<IMessageListener, IConnection>
{
    public async Task<IConnection> Create(IMessageListener args, CancellationToken token)
    {
        var endPoint = await Discover().ConfigureAwait(false);
        return new Connection(await AnyAddress.Connect(endPoint, token).ConfigureAwait(false), args);
    }

    private async Task<EndPoint> Discover()
    {
        try { return await serviceDiscovery.DiscoverEndpoint().ConfigureAwait(false); }
        catch (Exception e)
        {
            Log.Error(e);
            // Whatever goes wrong in discovery, the caller sees HostNotFound, the same error as
            // for a name without addresses. The cause is only in the log.
            throw new NetworkInformationException((int)SocketError.HostNotFound);
        }
    }
}
