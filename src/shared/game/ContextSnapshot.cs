using Shared.Models;
using Shared.Player;

namespace Shared.Game;

/// <param name="Model">The design data that the game was saved with.</param>
/// <param name="LocalState">The state that only the device has, such as commands that the server doesn't know yet.</param>
public sealed record ContextSnapshotData(IModelDatabase Model, SavedBlob? Player, SavedBlob? LocalState);

/// <summary>A saved game that can be loaded.</summary>
/// <param name="revealTime">The moment (UTC) to which the game catches up, by the clock of the server or device that it comes from.</param>
public sealed class ContextSnapshot(ContextSnapshotData data, DateTime revealTime)
{
    /// <summary>Loads the game. Each call returns a new copy.</summary>
    public PlayerContext RevealState() => new(data.Model, data.Player, data.LocalState, revealTime);

    /// <summary>How far the town's clock, <paramref name="currentTime"/>, is behind the moment to which the game catches up.</summary>
    public TimeSpan GetElapsedTime(DateTime currentTime) => revealTime - currentTime;
}
