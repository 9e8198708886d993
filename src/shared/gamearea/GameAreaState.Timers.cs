namespace Shared.GameArea;

/// <content>The running timers.</content>
public partial class GameAreaState
{
    private readonly List<IGameAreaTimer> timers = [];
    private readonly List<IGameAreaTimer> timersCopy = [];
    private bool timersDirty = true;

    /// <summary>Adds a running timer, and gives it an id if it has none yet.</summary>
    public void RegisterTimer(IGameAreaTimer timer)
    {
        ArgumentNullException.ThrowIfNull(timer);
        if (timer.TimerId == 0) timer.TimerId = ++counters.TimerIds;
        timers.Add(timer);
        timersDirty = true;
    }

    public void UnRegisterTimer(IGameAreaTimer timer) => timers.Remove(timer);

    /// <summary>Returns the timer with this id. Null if it isn't running.</summary>
    public GameAreaTimer? GetTimer(long timerId) => timers.Find(timer => timer.TimerId == timerId) as GameAreaTimer;

    /// <summary>Completes all timers that are due. Their order is that of their ids, not of their times.</summary>
    private void CompleteTimers()
    {
        if (timersDirty) timers.Sort(static (a, b) => a.CompareTo(b));
        timersDirty = false;
        timersCopy.Clear();
        timersCopy.AddRange(timers);
        foreach (var timer in timersCopy)
        {
            if (timer.GetCompletionTime() <= CurrentTime && timers.Remove(timer)) timer.Completed();
        }
    }
}
