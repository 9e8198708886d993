using Shared.Game.Commands;
using Shared.Platform.Execution;
using Shared.Player;

namespace Shared.Game;

/// <summary>A read-only game.</summary>
public interface IGameState
{
    PlayerContext Context { get; }
}

/// <summary>A running game. The game is over when <see cref="IState.Lifecycle"/> ends. If that task fails, load the game again.</summary>
public interface IGameStateProcessor : IGameState, IState
{
    TimeSpan TimeSinceLastSync { get; }

    /// <summary>Whether the last attempt to send commands to the server has failed.</summary>
    bool IsOffline { get; }

    /// <returns>The command after it ran, or null if it didn't run.</returns>
    TCommand? Update<TCommand>(TCommand command) where TCommand : Command;

    /// <summary>Runs a command that the server has to approve first.</summary>
    Task<bool> UpdateSensitive(Command command);

    /// <summary>Moves the town's clock. Called every frame.</summary>
    /// <param name="timestamp">The time since the program started.</param>
    void Tick(TimeSpan timestamp);

    /// <summary>Sends the commands that have run since the last call to the server.</summary>
    Task Sync();

    /// <summary>
    /// Saves the game on the device. Every command does this by itself, but a change of the local state needs no command.
    /// </summary>
    void UpdateCache();
}
