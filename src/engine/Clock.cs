namespace Moxa.Engine;

/// <summary>
/// The time of the game's frames. Nothing in the game asks another clock, so a test can turn this one by hand;
/// as a <see cref="TimeProvider"/> it also drives <c>Task.Delay</c>, whose timers fire near the beginning of a frame.
/// </summary>
public sealed class Clock : TimeProvider
{
    /// <summary>Allows for rounding errors: five frames of 0.02 seconds hardly ever add up to exactly 0.1.</summary>
    internal const float Tolerance = 0.00001f;

    // A frame never takes 0 seconds, because the camera and the frame-rate monitor divide by its duration.
    private const float Shortest = 0.0001f;
    // Game time advances by at most this much in a frame, so that the game doesn't jump ahead after a long one.
    private const float Longest = 1 / 3f;

    private readonly DateTimeOffset? _start;
    private readonly Lock _lock = new();
    private readonly List<Timer> _timers = [];
    private readonly List<Timer> _ringing = [];

    /// <summary>With a start date, the date advances only with the frames. Without one, it is the machine's date.</summary>
    internal Clock(DateTimeOffset? start) => _start = start;

    /// <summary>Seconds of game time in this frame; never 0, and never more than a third of a second.</summary>
    public float Delta { get; private set; } = Shortest;
    /// <summary>Seconds this frame really took; never 0.</summary>
    public float UnscaledDelta { get; private set; } = Shortest;
    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }
    /// <summary>Seconds since the start, including the parts of long frames that game time leaves out.</summary>
    public double RealTime { get; private set; }
    public long Frame { get; private set; }

    /// <summary>UTC if the clock has a start date, so that local times are the same on every machine.</summary>
    public override TimeZoneInfo LocalTimeZone => _start is null ? TimeZoneInfo.Local : TimeZoneInfo.Utc;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => TimeSpan.FromSeconds(RealTime).Ticks;
    public override DateTimeOffset GetUtcNow() => _start + TimeSpan.FromSeconds(RealTime) ?? System.GetUtcNow();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    internal void Advance(float seconds)
    {
        UnscaledDelta = Math.Max(seconds, Shortest);
        Delta = Math.Min(UnscaledDelta, Longest);
        RealTime += UnscaledDelta;
        Time += Delta;
        Frame++;
    }

    /// <summary>Fires all timers that are due, the earliest first.</summary>
    internal void RingTimers()
    {
        lock (_lock)
        {
            var now = TimeSpan.FromSeconds(RealTime + Tolerance).Ticks;
            foreach (var timer in _timers) if (timer.Due <= now) _ringing.Add(timer);
            if (_ringing.Count == 0) return;
            _ringing.Sort(static (a, b) => a.Due.CompareTo(b.Due));
            foreach (var timer in _ringing) timer.Rearm();
        }
        foreach (var timer in _ringing) timer.Ring();
        _ringing.Clear();
    }

    private sealed class Timer(Clock clock, TimerCallback callback, object? state) : ITimer
    {
        private long _period;

        public long Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._lock)
            {
                clock._timers.Remove(this);
                if (dueTime < TimeSpan.Zero) return true;
                (Due, _period) = (clock.GetTimestamp() + dueTime.Ticks, period.Ticks);
                clock._timers.Add(this);
            }
            return true;
        }

        public void Rearm()
        {
            if (_period > 0) Due += _period;
            else clock._timers.Remove(this);
        }

        public void Ring() => callback(state);

        public void Dispose()
        {
            lock (clock._lock) clock._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
