using Shared.Player;

namespace Shared.Game;

/// <summary>Keeps a player's game on the device between two starts.</summary>
public interface IGameFeatureCache
{
    /// <summary>Whether the cached game must not be used, because an older version of the program saved it.</summary>
    bool IgnoreSnapshot { get; }

    Task<SavedBlob?> GetLocalState();
    Task<ContextSnapshot?> GetSnapshot();

    /// <summary>Saves a game while it is running. Export the game between two commands, on the thread that runs them.</summary>
    Task UpdateSnapshot(PlayerContext context);

    Task ResetSnapshot();
}
