using Shared.App.Features.Game.Model;
using Shared.Game.Commands;

namespace Shared.Game;

/// <summary>The server, as one player's game sees it.</summary>
public interface IGameSynchronizer
{
    /// <summary>Sends commands to the server, which runs them.</summary>
    Task Sync(CommandBatch batch);

    /// <summary>Asks the server to approve commands before they run here.</summary>
    Task Check(CommandBatch batch);

    /// <summary>Fetches the commands that the server has for the player, such as gifts.</summary>
    Task<Inbox> Load();
}

/// <summary>Receives the commands that the server has for the player, to show them before they run.</summary>
public interface ICommandInbox
{
    void ReceiveCommand(Command command);
}
