using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.Platform.Http;

/// <summary>What happens to requests over HTTP. Its debug lines only exist in a build that defines TRACE_HTTP.</summary>
internal static class HttpLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_HTTP")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
