using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.App;

/// <summary>What happens between the program and its servers. Its debug lines only exist in a build that defines TRACE_APP.</summary>
internal static class AppLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_APP")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
