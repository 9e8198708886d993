using Game.UI.Bubbles;
using Game.UI.Minigames;
using Moxa.Engine;

namespace Game.Gameboard.Minigames;

/// <param name="Completed">The search is solved.</param>
/// <param name="Fail">The click has missed.</param>
public readonly record struct MinigameSearchCheck(bool Completed, bool Fail)
{
    public MinigameSearchCheck(bool completed) : this(completed, !completed) { }
}

/// <summary>
/// What is searched for, and when it is found. It is shown each time the search is played, and disposed when the game is over.
/// </summary>
public interface IMinigameSearchRule : IDisposable
{
    BubblePopup.Icon BubbleIcon { get; }
    MinigameSearchPopup.Content PopupContent { get; }

    MinigameSearchCheck Check(SceneObject tapped);
    void Show();
    void Hide();
}
