using System.Diagnostics;
using System.Net.Sockets;
using Shared.Platform.Logger;

namespace Shared.Platform.Network;

internal static class NetworkLogger
{
    /// <summary>Reports a failure of <typeparamref name="T"/>, unless it is a connection that was merely lost or closed.</summary>
    public static void LogException<T>(Exception exception)
    {
        var lost = exception.GetBaseException() is SocketException
            or ObjectDisposedException { ObjectName: "System.Net.Sockets.Socket" };
        if (typeof(T) != typeof(Connection) || !lost) Log.Error(exception);
        else LogMessage<T>(exception.Message);
    }

    [Conditional("TRACE_NETWORK")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
