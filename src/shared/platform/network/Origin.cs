using System.Net;
using System.Net.Sockets;

namespace Shared.Platform.Network;

/// <summary>Tells whom connections come from, as far as the network knows: a household or a school has one origin.</summary>
public static class Origin
{
    private const int NetworkBytes = 8;

    public static IPAddress Of(Socket socket) => Of((socket.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None);

    public static IPAddress Of(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        // A provider gives each customer all addresses with the same first 64 bits.
        return new IPAddress([.. address.GetAddressBytes().AsSpan(0, NetworkBytes), .. new byte[NetworkBytes]]);
    }
}
