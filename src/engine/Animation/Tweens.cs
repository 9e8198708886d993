using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Animation;

/// <summary>Makes the tweens of a world, and advances them in the order in which they were made.</summary>
public sealed class Tweens
{
    private readonly World _world;
    private readonly List<Tween> _running = [];

    internal Tweens(World world) => _world = world;

    public Tween To(Func<float> get, Action<float> set, float end, float seconds) => To(get, set, end, seconds, float.Lerp);
    public Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) => To(get, set, end, seconds, Vector2.Lerp);
    public Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) => To(get, set, end, seconds, Vector3.Lerp);
    public Tween To(Func<Color> get, Action<Color> set, Color end, float seconds) => To(get, set, end, seconds, Color.Lerp);
    /// <summary>Rotates along the shorter arc.</summary>
    public Tween To(Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float seconds) =>
        To(get, set, end, seconds, Quaternion.Slerp);

    /// <summary>
    /// Calls an action in every frame with the eased progress from 0 to 1: for animations without a single end value.
    /// </summary>
    public Tween Run(Action<float> show, float seconds) => Add(new Tween(seconds, show));

    public Sequence Sequence() => Add(new Sequence());

    internal void Advance()
    {
        // A tween that is started by the callback of another begins in the next frame.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = _running[i];
            if (tween.IsPart || !tween.IsRunning) continue;
            try { tween.Advance(_world.Clock.Delta); }
            catch (Exception e)
            {
                tween.Kill();
                _world.Report(e);
            }
        }
        _running.RemoveAll(static t => t.IsPart || !t.IsRunning);
    }

    private Tween To<T>(Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T> blend) where T : struct
    {
        // The start value is read when the tween starts: in a sequence, an earlier tween may have changed it.
        T? start = null;
        return Run(t => set(t == 1 ? end : blend(start ??= get(), end, t)), seconds);
    }

    private T Add<T>(T tween) where T : Tween
    {
        _running.Add(tween);
        return tween;
    }
}
