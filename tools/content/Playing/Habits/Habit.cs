using Shared.GameArea;

namespace Moxa.Content.Playing.Habits;

/// <summary>One thing that players do whenever they can.</summary>
public abstract class Habit(SimulatedPlayer player)
{
    /// <summary>How many seconds a player with a real mouse needs for a click, a decision, and a scene with a cat.</summary>
    protected const int Tap = 6, Choice = 12, Talk = 25;

    protected SimulatedPlayer Player { get; } = player;
    protected PlayedTown Town => Player.Town;
    protected GameAreaState Area => Player.Town.Area;
    protected Choices Choices => new(Area);

    /// <returns>Whether there was something to do.</returns>
    public abstract bool Do();
}
