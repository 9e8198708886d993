using Shared.Player;

namespace Shared.Game;

/// <summary>Keeps a player's game on the device between two starts.</summary>
public interface IGameFeatureCache
{
    /// <summary>The cached game is of an older version of the program, and not to be used.</summary>
    bool IgnoreSnapshot { get; }

    Task<SavedBlob?> GetLocalState();
    Task<ContextSnapshot?> GetSnapshot();

    /// <summary>Stores a game that continues meanwhile: export it between two commands, on the thread that runs them.</summary>
    Task UpdateSnapshot(PlayerContext context);

    Task ResetSnapshot();
}
