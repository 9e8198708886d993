namespace Game.Gameboard.Minigames;

/// <summary>How one kind of mini-game is played.</summary>
public interface IMinigameScenario
{
    /// <returns>Whether the game has started.</returns>
    bool Enter(MinigameSession session);

    /// <summary>
    /// Called when the game is over, even if it was never entered. This runs inside a command, so it must not send another one.
    /// </summary>
    void Exit(bool success);
}
