using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.Platform.Http;

/// <summary>Logs requests over HTTP. Debug lines only exist in builds that define TRACE_HTTP.</summary>
internal static class HttpLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_HTTP")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
