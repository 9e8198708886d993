namespace Shared.GameArea;

/// <summary>The members of a timer that the town uses to complete it in time.</summary>
public interface IGameAreaTimer : IComparable<IGameAreaTimer>
{
    /// <summary>The timer's id, 0 until it first runs. Timers that are due together complete in the order of their ids.</summary>
    long TimerId { get; set; }

    void Started();
    void Completed();
    DateTime GetStartTime();
    DateTime GetCompletionTime();
}
