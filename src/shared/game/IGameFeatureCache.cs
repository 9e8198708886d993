using Shared.Player;

namespace Shared.Game;

/// <summary>Keeps a player's game on the device between two starts.</summary>
public interface IGameFeatureCache
{
    /// <summary>The cached game is of an older version of the program, and not to be used.</summary>
    bool IgnoreSnapshot { get; }

    Task<SavedBlob?> GetLocalState();
    Task<ContextSnapshot?> GetSnapshot();

    /// <summary>Stores a running game. Export it before you return: the next command may come before the task ends.</summary>
    Task UpdateSnapshot(PlayerContext context);

    Task ResetSnapshot();
}
