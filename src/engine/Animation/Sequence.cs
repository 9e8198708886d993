namespace Moxa.Engine.Animation;

/// <summary>Tweens, pauses and calls, one after another or side by side.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float Start, Tween Tween)> _parts = [];
    private float _lastStart;

    internal Sequence() : base(0) { }

    /// <summary>Adds a tween that starts when all others have ended.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Adds a tween that starts together with the last one.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Wait(float seconds)
    {
        Duration += seconds;
        return this;
    }

    public Sequence Call(Action action) => Append(new Tween(0, static _ => { }).OnComplete(action));

    internal override void Show(float time)
    {
        foreach (var (start, tween) in _parts)
        {
            var elapsed = time - start + Clock.Tolerance;
            if (elapsed < 0 || !tween.IsRunning) continue;
            tween.Show(Math.Min(elapsed, tween.Duration));
            if (elapsed >= tween.Duration) tween.Complete();
            if (!IsRunning) return;
        }
    }

    internal override void Rewind()
    {
        base.Rewind();
        foreach (var (_, tween) in _parts) tween.Rewind();
    }

    private Sequence Insert(float start, Tween tween)
    {
        tween.IsPart = true;
        _parts.Add((start, tween));
        _lastStart = start;
        Duration = Math.Max(Duration, start + tween.Duration);
        return this;
    }
}
