using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.App.Features.Game;

/// <summary>
/// Logs the synchronisation of a game with its server. Debug lines only exist in builds that define TRACE_GAME.
/// </summary>
internal static class GameFeatureLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_GAME")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
