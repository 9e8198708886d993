using Shared.GameArea;
using Shared.Models;
using Shared.Platform.Messages;

namespace Shared.Player;

/// <summary>One player's live game. Only commands change it.</summary>
public sealed class PlayerContext : IPlayerContext
{
    /// <param name="models">The design data that the game runs on.</param>
    /// <param name="player">The saved game; none begins a new one.</param>
    /// <param name="localState">What the player's device keeps for itself.</param>
    /// <param name="now">The present time (UTC), at which a new game begins.</param>
    public PlayerContext(IModelDatabase models, SavedBlob? player, SavedBlob? localState, DateTime now)
    {
        Models = models;
        Player = new PlayerState(this);
        ProtoContext = new ModelProtoContext(models);
        ProtoContext.SetReference(nameof(GameAreaState), Player.GameArea);
        Player.Setup(now);
    }

    public PlayerState Player { get; }
    public TypedMessageDispatcher Dispatcher { get; } = new();
    public LocalState LocalState { get; } = new();
    public IModelDatabase Models { get; }
    public ModelProtoContext ProtoContext { get; }
}
