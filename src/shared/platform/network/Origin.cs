using System.Net;
using System.Net.Sockets;

namespace Shared.Platform.Network;

/// <summary>
/// Finds out from whom a connection comes, as far as the network tells. All computers of a household or a school may have the same origin.
/// </summary>
public static class Origin
{
    private const int NetworkBytes = 8;

    public static IPAddress Of(Socket socket) => Of((socket.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None);

    public static IPAddress Of(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        // The computers of a household usually share the first 64 bits, and can choose the others freely.
        return new IPAddress([.. address.GetAddressBytes().AsSpan(0, NetworkBytes), .. new byte[NetworkBytes]]);
    }
}
