using Shared.App.Features.Game.Model;
using Shared.Game.Commands;

namespace Shared.Game;

/// <summary>The server, as one player's game sees it.</summary>
public interface IGameSynchronizer
{
    /// <summary>Has the server run the commands.</summary>
    Task Sync(CommandBatch batch);

    /// <summary>Asks for the server's consent before the commands run here.</summary>
    Task Check(CommandBatch batch);

    /// <summary>Fetches what the server has for the player.</summary>
    Task<Inbox> Load();
}

/// <summary>Takes the commands that the server has for the player, to show them before they run.</summary>
public interface ICommandInbox
{
    void ReceiveCommand(Command command);
}
