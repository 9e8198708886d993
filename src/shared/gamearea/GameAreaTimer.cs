using Game.Protobuf;
using Util;

namespace Shared.GameArea;

/// <summary>Measures a time span on the town's clock. The town completes the timer when the span is over.</summary>
[ProtoContract(55)]
public partial class GameAreaTimer : IGameAreaTimer
{
    public GameAreaTimer()
    {
    }

    public GameAreaTimer(
        GameAreaState gameArea, TimeSpan duration = default, DateTime startTime = default, IGameAreaTimerHandler? handler = null)
    {
        GameArea = gameArea;
        this.duration = duration;
        this.startTime = startTime;
        _handler = handler.ToRef<IGameAreaTimerHandler>();
    }

    public event Action? Started;
    public event Action? Completed;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private TimeSpan duration;
    [ProtoMember(2)] private DateTime startTime;

    /// <summary>The elapsed time of a paused or completed timer. Zero while the timer runs.</summary>
    [ProtoMember(3)] private TimeSpan elapsedTime;

    [ProtoMember(4)] private State state;
    [ProtoMember(5)] private long timerId;
    [ProtoMember(6)] private bool repeating;
    [ProtoMember(7)] private UnitRef<IGameAreaTimerHandler> _handler;

    public long TimerId => timerId;
    public DateTime StartTime => startTime;
    public TimeSpan Duration => duration;
    public bool IsRepeating => repeating;

    /// <summary>
    /// Whether the timer was started and not stopped since. True for completed timers, too, unlike <see cref="IsRunning"/>.
    /// </summary>
    public bool IsActive => state != State.None;

    public bool IsStarted => IsActive && startTime <= GameArea.CurrentTime;
    public bool IsCompleted => state == State.Completed;
    public bool IsPaused => state == State.Paused;
    public bool IsRunning => state is State.Active or State.Paused;

    public TimeSpan ElapsedTime => state switch
    {
        State.Active when GameArea.CurrentTime >= startTime => Shorter(GameArea.CurrentTime - startTime, duration),
        State.Completed or State.Paused => elapsedTime,
        _ => TimeSpan.Zero,
    };

    public TimeSpan RemainingTime => duration - ElapsedTime;

    public TimeSpan TimeToStart =>
        state == State.None && startTime > GameArea.CurrentTime ? startTime - GameArea.CurrentTime : TimeSpan.Zero;

    public float Progress => state switch
    {
        State.None => 0,
        State.Completed => 1,
        _ => duration == TimeSpan.Zero ? 1 : (float)(ElapsedTime / duration),
    };

    public int RepeatCount =>
        ElapsedTime <= TimeSpan.Zero || duration == TimeSpan.Zero ? 0 : (int)(ElapsedTime.Ticks / duration.Ticks);

    public DateTime GetStartTime() => startTime;
    public DateTime GetCompletionTime() => startTime + duration;

    public void Activate() => Activate(duration);
    public void Activate(int durationInSec) => Activate(TimeSpan.FromSeconds(durationInSec));

    /// <summary>Starts the timer now. A timer that is running starts again.</summary>
    public void Activate(TimeSpan duration) => Activate(GameArea.CurrentTime, duration, repeating: false);

    private void Activate(DateTime startTime, TimeSpan duration, bool repeating)
    {
        this.duration = duration;
        this.startTime = startTime;
        this.repeating = repeating;
        if (repeating && duration == TimeSpan.Zero) throw new ArgumentException("Repeating timer must have a duration.");
        elapsedTime = TimeSpan.Zero;
        if (state != State.Active) Register();
        if (startTime <= GameArea.CurrentTime) OnStarted();
    }

    public void Pause()
    {
        if (state != State.Active) return;
        elapsedTime = ElapsedTime;
        Unregister(State.Paused);
    }

    /// <summary>Continues a paused timer with the remaining time that it had.</summary>
    public void Resume()
    {
        if (state != State.Paused) return;
        if (elapsedTime > TimeSpan.Zero) startTime = GameArea.CurrentTime - elapsedTime;
        elapsedTime = TimeSpan.Zero;
        Register();
    }

    /// <summary>Stops a running timer. A paused or completed one stays as it is.</summary>
    public void Stop()
    {
        if (state != State.Active) return;
        elapsedTime = TimeSpan.Zero;
        Unregister(State.None);
    }

    public void Complete(bool triggerCallback)
    {
        if (state == State.Completed) return;
        if (state == State.Active) GameArea.UnRegisterTimer(this);
        SetCompleted();
        if (triggerCallback) OnCompleted();
    }

    /// <summary>Stops the timer and removes all listeners.</summary>
    public void Destroy()
    {
        _handler = default;
        Started = null;
        Completed = null;
        Stop();
    }

    public bool SetDuration(int durationInSeconds) => SetDuration(TimeSpan.FromSeconds(durationInSeconds));

    /// <summary>Changes the duration and the start, even while the timer is running.</summary>
    /// <returns>Whether a value has changed.</returns>
    public bool SetDuration(TimeSpan duration, DateTime? startTime = null)
    {
        var newStart = startTime ?? this.startTime;
        if (duration == this.duration && newStart == this.startTime) return false;
        this.duration = duration;
        this.startTime = newStart;
        return true;
    }

    public int CompareTo(IGameAreaTimer? other) => other is null ? 1 : timerId.CompareTo(other.TimerId);

    public override string ToString() =>
        $"State:{state}"
        + (duration > TimeSpan.Zero ? $" Duration:{duration}" : "")
        + (RemainingTime > TimeSpan.Zero ? $" RemainingTime:{RemainingTime}" : "");

    long IGameAreaTimer.TimerId { get => timerId; set => timerId = value; }
    void IGameAreaTimer.Started() => OnStarted();

    void IGameAreaTimer.Completed()
    {
        SetCompleted();
        OnCompleted();
    }

    protected virtual void OnStarted()
    {
        _handler.GetUnitOrDefault()?.OnTimerStarted(this);
        Started.TryInvoke();
    }

    protected virtual void OnCompleted()
    {
        _handler.GetUnitOrDefault()?.OnTimerCompleted(this);
        Completed.TryInvoke();
        if (!repeating || state != State.Completed) return;     // A listener has started or stopped the timer.

        // A timer that completes late skips the runs that it missed.
        var next = startTime;
        do next += duration;
        while (next < GameArea.CurrentTime);
        Activate(next, duration, repeating: true);
    }

    private void SetCompleted()
    {
        state = State.Completed;
        elapsedTime = duration;
    }

    private void Register()
    {
        state = State.Active;
        GameArea.RegisterTimer(this);
    }

    private void Unregister(State state)
    {
        this.state = state;
        GameArea.UnRegisterTimer(this);
    }

    private static TimeSpan Shorter(TimeSpan a, TimeSpan b) => a < b ? a : b;

    [ProtoDeserialized]
    private void Deserialized()
    {
        if (state == State.Active) GameArea.RegisterTimer(this);
    }

    public enum State : byte
    {
        None = 0,
        Active = 1,
        Completed = 2,
        Paused = 3,
    }
}
