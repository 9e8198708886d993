namespace Shared.GameArea;

/// <summary>What the town needs of a timer to complete it in time.</summary>
public interface IGameAreaTimer : IComparable<IGameAreaTimer>
{
    /// <summary>0 until the timer first runs. Timers that are due together complete in the order of their ids.</summary>
    long TimerId { get; set; }

    void Started();
    void Completed();
    DateTime GetStartTime();
    DateTime GetCompletionTime();
}
