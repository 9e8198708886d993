using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.App.Features.Game;

/// <summary>
/// What happens while a game is kept in step with its server. Its debug lines only exist in a build that defines TRACE_GAME.
/// </summary>
internal static class GameFeatureLogger
{
    public static void LogException(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_GAME")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
