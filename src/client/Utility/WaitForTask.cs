using Moxa.Engine;

namespace Game.Utility;

/// <summary>Lets a routine wait for a task, here at most two seconds: <c>yield return new WaitForTask(task, 2, World.Clock)</c>.</summary>
public sealed class WaitForTask
{
    private readonly Task _task;
    private readonly Clock _clock;
    private readonly double _end;

    /// <param name="maxWaitTime">The seconds after which the routine goes on even if the task isn't done; 0 for no limit.</param>
    public WaitForTask(Task task, float maxWaitTime, Clock clock)
    {
        ArgumentNullException.ThrowIfNull(task);
        ArgumentOutOfRangeException.ThrowIfNegative(maxWaitTime);
        (_task, _clock) = (task, clock);
        _end = maxWaitTime > 0 ? clock.RealTime + maxWaitTime : double.PositiveInfinity;
    }

    public bool KeepWaiting => !_task.IsCompleted && _clock.RealTime < _end;

    public static implicit operator Wait(WaitForTask wait) => Wait.Until(() => !wait.KeepWaiting);
}
