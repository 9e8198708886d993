/*
 * Groups two exceptions, of which the unreachable one has its end point as message.
 */
using System.Net;

namespace Shared.Platform.Network;

public static class NetworkException
{
    public sealed class FailedSend : Exception;

    public sealed class UnreachableEndPoint(EndPoint endpoint) : Exception(endpoint.ToString());
}
