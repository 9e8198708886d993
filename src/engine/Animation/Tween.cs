namespace Moxa.Engine.Animation;

/// <summary>
/// Changes a value over time. A tween starts by itself: in the frame in which it was made, or in the next frame if it was made
/// after <see cref="Stage.Tweens"/> had begun.
/// </summary>
public class Tween
{
    private readonly Action<float>? _show;
    private Easing _ease = Animation.Ease.OutQuad;
    private Action? _completed;
    private int _repeats;
    private float _time;

    internal Tween(float duration, Action<float>? show = null) => (Duration, _show) = (duration, show);

    /// <summary>Seconds from the tween's start to its end.</summary>
    public float Duration { get; protected set; }

    /// <summary>
    /// The object or component that the tween animates. When this target is destroyed, the tween ends without its callback.
    /// </summary>
    public object? Target { get; private set; }
    public bool IsRunning { get; private set; } = true;

    /// <summary>Whether the tween belongs to a sequence, which advances it.</summary>
    internal bool IsPart { get; set; }
    private bool IsTargetGone => Target is SceneObject { IsAlive: false } or Component { IsAlive: false };

    public Tween On(object target)
    {
        Target = target;
        return this;
    }

    public Tween Ease(Easing ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Sets the callback for the end. It replaces an earlier one.</summary>
    public Tween OnComplete(Action? completed)
    {
        _completed = completed;
        return this;
    }

    /// <summary>Repeats the tween this many times after its first run, by default for ever.</summary>
    public Tween Repeat(int times = int.MaxValue)
    {
        _repeats = times;
        return this;
    }

    /// <summary>Stops the tween where it is, or jumps to its end and calls its callback.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsRunning) return;
        if (complete && !IsTargetGone)
        {
            Show(Duration);
            Complete();
        }
        IsRunning = false;
    }

    internal void Advance(float seconds)
    {
        if (IsTargetGone) IsRunning = false;
        _time += seconds;
        if (MathF.Abs(_time - Duration) < Clock.Tolerance) _time = Duration;
        for (; IsRunning && _repeats > 0 && Duration > 0 && _time >= Duration; _time -= Duration)
        {
            Show(Duration);
            if (_repeats != int.MaxValue) _repeats--;
            Rewind();
        }
        if (!IsRunning) return;
        Show(_time);
        if (IsRunning && _time >= Duration) Complete();
    }

    /// <summary>Applies the value at this time, in seconds from the start.</summary>
    internal virtual void Show(float time)
    {
        if (!IsTargetGone) _show!(time < Duration ? _ease(time / Duration) : 1);
    }

    internal virtual void Rewind() => IsRunning = true;

    internal void Complete()
    {
        IsRunning = false;
        _completed?.Invoke();
    }
}
