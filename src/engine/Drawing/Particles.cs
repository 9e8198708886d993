using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>Many little pictures that fly up and fade: sparks, dust, confetti. They stream out along the object's +y.</summary>
public sealed class Particles : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/Sprite"));

    private readonly List<Particle> _flying = [];
    private readonly List<Particles> _effects = [];
    private Random? _random;
    private float _time;
    private float _owed;

    public Particles() => CastsShadow = false;

    [SceneField] public Sprite? Picture { get; set; }

    /// <summary>How many particles start in a second. When the effect begins, <see cref="Burst"/> more start at once.</summary>
    [SceneField] public float Rate { get; set; } = 10;
    [SceneField] public int Burst { get; set; }

    /// <summary>Seconds during which particles start; with <see cref="Loops"/> the effect then begins again.</summary>
    [SceneField] public float Duration { get; set; } = 1;
    [SceneField] public bool Loops { get; set; }
    [SceneField] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Seconds that each particle flies.</summary>
    [SceneField] public float Life { get; set; } = 1;
    [SceneField] public float Speed { get; set; } = 2;

    /// <summary>The largest angle between a particle's direction and the object's +y, in degrees.</summary>
    [SceneField] public float Spread { get; set; } = 30;

    /// <summary>The downward acceleration, in units per second squared.</summary>
    [SceneField] public float Weight { get; set; } = 2;

    /// <summary>How far from the object particles may start.</summary>
    [SceneField] public float Radius { get; set; } = 0.1f;
    [SceneField] public float StartSize { get; set; } = 0.3f;
    [SceneField] public float EndSize { get; set; }
    [SceneField] public Color StartColor { get; set; } = Color.White;
    [SceneField] public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    /// <summary>True while new particles start.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>True while particles are visible or still to come.</summary>
    public bool IsVisible => IsPlaying || _flying.Count > 0;

    public int Count => _flying.Count;

    /// <summary>One particle as it is now: its place in the world, its size and its colour.</summary>
    public (Vector3 Place, float Size, Color Color) this[int index]
    {
        get
        {
            var particle = _flying[index];
            var age = particle.Age / Life;
            return (particle.Place, float.Lerp(StartSize, EndSize, age) * Transform.Scale.X, Color.Lerp(StartColor, EndColor, age));
        }
    }

    protected override Shader UsualShader => _shader.Value;

    /// <summary>Starts the effect again, together with all effects below.</summary>
    public void Play()
    {
        foreach (var effect in Effects()) (effect.IsPlaying, effect._time, effect._owed) = (true, 0, effect.Burst);
    }

    /// <summary>Starts no more particles, here and in the effects below. Those that are flying go on.</summary>
    public void Stop()
    {
        foreach (var effect in Effects()) effect.IsPlaying = false;
    }

    /// <summary>Removes all flying particles, here and in the effects below.</summary>
    public void Clear()
    {
        foreach (var effect in Effects()) effect._flying.Clear();
    }

    protected override void OnEnabled()
    {
        if (PlaysAtOnce) (IsPlaying, _time, _owed) = (true, 0, Burst);
    }

    protected override void OnFrame(float seconds)
    {
        for (var i = _flying.Count - 1; i >= 0; i--)
        {
            var particle = _flying[i];
            particle.Age += seconds;
            particle.Way.Y -= Weight * seconds;
            particle.Place += particle.Way * seconds;
            if (particle.Age < Life) _flying[i] = particle;
            else
            {
                _flying[i] = _flying[^1];
                _flying.RemoveAt(_flying.Count - 1);
            }
        }
        if (!IsPlaying) return;
        _time += seconds;
        for (_owed += Rate * seconds; _owed >= 1; _owed--) _flying.Add(Launch());
        if (_time < Duration) return;
        if (Loops) (_time, _owed) = (0, _owed + Burst);
        else IsPlaying = false;
    }

    /// <summary>This effect and all effects below it.</summary>
    private List<Particles> Effects()
    {
        _effects.Clear();
        Object.CollectInChildren(_effects, inactive: true);
        return _effects;
    }

    private Particle Launch()
    {
        _random ??= new(Id);        // the same seed in every run, so that pictures can be compared
        var turn = _random.NextSingle() * MathF.Tau;
        var tilt = float.DegreesToRadians(Spread) * MathF.Sqrt(_random.NextSingle());
        var way = new Vector3(MathF.Sin(tilt) * MathF.Cos(turn), MathF.Cos(tilt), MathF.Sin(tilt) * MathF.Sin(turn));
        var side = new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) * Radius * MathF.Sqrt(_random.NextSingle());
        var rotation = Transform.Rotation;
        return new()
        {
            Place = Transform.ToWorld(side),
            Way = Vector3.Transform(way, rotation) * Speed * (0.7f + 0.6f * _random.NextSingle()),
        };
    }

    private struct Particle
    {
        public Vector3 Place;
        public Vector3 Way;
        public float Age;
    }
}
