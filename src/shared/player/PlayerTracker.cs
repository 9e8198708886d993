using System.Globalization;
using Shared.Game.Commands;

namespace Shared.Player;

/// <summary>
/// Formats the time for log lines. The other methods are hooks for a server that tracks its players, and empty because this one doesn't.
/// </summary>
public static class PlayerTracker
{
#pragma warning disable RS0030 // Only for log lines. No rule uses it.
    public static string Now() => $"[{DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)}] ";
#pragma warning restore RS0030

    public static void TrackSetup(string playerId, SavedBlob blob) { }
    public static void TrackExecute(string playerId, CommandBatch batch) { }
    public static void TrackPrepare(string playerId, CommandBatch batch) { }
    public static void TrackError<T>(string playerId, Exception exception, PlayerContext? context, T command) { }
}
