using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.App;

/// <summary>Logs the communication between the program and its servers. Debug lines only exist in builds that define TRACE_APP.</summary>
internal static class AppLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_APP")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
