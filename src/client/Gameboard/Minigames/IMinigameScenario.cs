namespace Game.Gameboard.Minigames;

/// <summary>How one kind of mini-game is played.</summary>
public interface IMinigameScenario
{
    /// <returns>Whether the game has started.</returns>
    bool Enter(MinigameSession session);

    /// <summary>The game is over, whether or not it was entered. This runs inside a command, so it must not send one.</summary>
    void Exit(bool success);
}
