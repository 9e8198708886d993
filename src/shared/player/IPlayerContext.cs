using Shared.Models;
using Shared.Platform.Messages;

namespace Shared.Player;

/// <summary>One player's loaded game, as commands use it.</summary>
public interface IPlayerContext
{
    PlayerState Player { get; }
    LocalState LocalState { get; }
    IModelDatabase Models { get; }
    TypedMessageDispatcher Dispatcher { get; }
    ModelProtoContext ProtoContext { get; }
}
