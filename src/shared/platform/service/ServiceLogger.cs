using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Platform.Network;

namespace Shared.Platform.Service;

internal static class ServiceLogger
{
    /// <summary>Reports a failure, unless it only means that the server can't be reached, which is normal for players who travel.</summary>
    public static void LogException(Exception? exception)
    {
        var unreachable = exception?.GetBaseException() is ServiceException.FailedCreation
            || exception is NetworkException.UnreachableEndPoint or ServiceException.UnavailableConnection
                or SocketException or NetworkInformationException;
        if (!unreachable && !ExecGuaranteeException.IsDuplicate(exception)) Log.Error(exception);
    }

    [Conditional("TRACE_SERVICE")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
