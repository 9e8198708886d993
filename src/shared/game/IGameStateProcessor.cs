using Shared.Game.Commands;
using Shared.Platform.Execution;
using Shared.Player;

namespace Shared.Game;

/// <summary>A read-only game.</summary>
public interface IGameState
{
    PlayerContext Context { get; }
}

/// <summary>A running game. It is over when <see cref="IState.Lifecycle"/> ends, and has to be loaded again when that fails.</summary>
public interface IGameStateProcessor : IGameState, IState
{
    TimeSpan TimeSinceLastSync { get; }

    /// <returns>The command after it ran, or null if it didn't run.</returns>
    TCommand? Update<TCommand>(TCommand command) where TCommand : Command;

    /// <summary>Runs a command that needs the server's consent.</summary>
    Task<bool> UpdateSensitive(Command command);

    /// <summary>Lets the town's clock follow the player's. Called every frame.</summary>
    /// <param name="timestamp">The time since the program started.</param>
    void Tick(TimeSpan timestamp);

    /// <summary>Sends what has been played to the server.</summary>
    Task Sync();
}
