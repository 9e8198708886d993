using Shared.GameArea;

namespace Moxa.Content.Playing.Habits;

/// <summary>One thing that players do whenever they can.</summary>
public abstract class Habit(SimulatedPlayer player)
{
    /// <summary>Seconds that things take with a real hand on a real mouse.</summary>
    protected const int Tap = 6, Choice = 12, Talk = 25;

    protected SimulatedPlayer Player { get; } = player;
    protected PlayedTown Town => Player.Town;
    protected GameAreaState Area => Player.Town.Area;
    protected Choices Choices => new(Area);

    /// <returns>Whether there was something to do.</returns>
    public abstract bool Do();
}
