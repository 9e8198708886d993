using Game.UI.Bubbles;
using Game.UI.Minigames;
using Moxa.Engine;

namespace Game.Gameboard.Minigames;

/// <param name="Completed">Whether everything has been found.</param>
/// <param name="Fail">Whether the click has missed.</param>
public readonly record struct MinigameSearchCheck(bool Completed, bool Fail)
{
    public MinigameSearchCheck(bool completed) : this(completed, !completed) { }
}

/// <summary>Defines what the player has to find. Show runs whenever the search starts, and Dispose when the mini-game is over.</summary>
public interface IMinigameSearchRule : IDisposable
{
    BubblePopup.Icon BubbleIcon { get; }
    MinigameSearchPopup.Content PopupContent { get; }

    MinigameSearchCheck Check(SceneObject tapped);
    void Show();
    void Hide();
}
