using Shared.Game;
using Shared.Game.Commands;

namespace Game.App;

/// <summary>Takes what the server gives the player, until it can be shown.</summary>
public sealed class GameInbox : ICommandInbox
{
    public static GameInbox Instance { get; } = new();

    public void ReceiveCommand(Command command) { }
}
