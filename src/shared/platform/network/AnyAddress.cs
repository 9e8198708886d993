/*
 * Resolves an endpoint to IP addresses, shuffles them, and tries to open a TCP connection to one
 * after another. The public Connect prepares the list, the internal one walks through it, and the
 * private one makes a single attempt. A socket that fails to connect is disposed there, and a
 * connected one belongs to the caller.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Util;

namespace Shared.Platform.Network;

/// <summary>Connects to a server whose name has several addresses. Tries them in random order until one answers.</summary>
public static class AnyAddress
{
    /// <summary>
    /// The timeout for each address but the last. Needed because a firewall may drop all packets instead of refusing the connection.
    /// </summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(2);

    public static async Task<Socket> Connect(EndPoint endPoint, CancellationToken token)
    {
        var addresses = await Resolve(endPoint, token).ConfigureAwait(false);
        if (addresses.Length == 0) throw new NetworkInformationException((int)SocketError.HostNotFound);
        Luck.Dice.Shuffle(addresses);
        return await Connect(addresses, token).ConfigureAwait(false);
    }

    /// <summary>
    /// Needs at least one address, which the public overload checks. With three addresses, the
    /// first two get up to 2 seconds each, so the third is tried after 4 seconds at the latest. Its
    /// error reaches the caller.
    /// </summary>
    internal static async Task<Socket> Connect(IPEndPoint[] addresses, CancellationToken token)
    {
        foreach (var address in addresses[..^1])
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(_patience);
            // The filter checks the caller's token, not the linked one: a timeout moves on to the
            // next address, but a cancellation by the caller ends the search.
            try { return await Connect(address, patience.Token).ConfigureAwait(false); }
            catch (Exception e) when (!token.IsCancellationRequested) { NetworkLogger.LogMessage<Socket>(e.Message); }
        }
        return await Connect(addresses[^1], token).ConfigureAwait(false);
    }

    private static async Task<Socket> Connect(IPEndPoint address, CancellationToken token)
    {
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            await socket.ConnectAsync(address, token).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private static async Task<IPEndPoint[]> Resolve(EndPoint endPoint, CancellationToken token) => endPoint switch
    {
        IPEndPoint address => [address],
        DnsEndPoint name =>
            [.. (await Dns.GetHostAddressesAsync(name.Host, token).ConfigureAwait(false)).Select(a => new IPEndPoint(a, name.Port))],
        _ => throw new NetworkInformationException((int)SocketError.AddressFamilyNotSupported),
    };
}
