using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>The cardboard box with a cat in it. It drops, fidgets, jumps at a knock, and at last falls open.</summary>
public sealed class SummonBox : Component
{
    private const float DropHeight = 3.4f;
    private const float BlinkEvery = 2.3f, BlinkTime = 0.14f;

    /// <summary>The whole box. Its origin is the middle of the floor, so the box is squashed and tilted from there.</summary>
    [SceneField] private Transform _body = null!;

    /// <summary>The lid, whose local position is zero at rest.</summary>
    [SceneField] private Transform _lid = null!;
    [SceneField] private Transform _eyes = null!;

    /// <summary>The walls. Each turns about its lower edge.</summary>
    [SceneField] private List<Transform> _walls = [];

    private Tween? _motion;
    private bool _takesKnocks;
    private int _knocks;

    /// <summary>Called when the box hits the floor.</summary>
    public Action? Landed { get; set; }

    private Tweens Tweens => World.Tweens;

    public void Trigger(string name, float speed = 1)
    {
        if (name is "TapMe" or "Tap" && !_takesKnocks) return;
        _motion?.Kill();
        Rest();
        _motion = (name switch
        {
            "Appear" => Appear(speed),
            "TapMe" => Fidget(),
            "Tap" => Jump(),
            "Open" => FallOpen(),
            _ => throw new ArgumentException($"The box has no animation '{name}'."),
        }).On(this);
    }

    protected override void OnFrame(float seconds)
    {
        var isLooking = _takesKnocks && World.Clock.Time % BlinkEvery > BlinkTime;
        var height = float.Lerp(_eyes.LocalScale.Y, isLooking ? 1 : 0.05f, Math.Min(1, seconds * 28));
        _eyes.LocalScale = new(1, height, 1);
    }

    protected override void OnDisabled() => _motion?.Kill();

    /// <summary>A sine wave that fades out while t goes from 0 to 1. The second parameter is the number of half waves.</summary>
    private static float Swing(float t, float times) => MathF.Sin(t * times * MathF.PI) * (1 - t);

    private static float Arc(float t) => 4 * t * (1 - t);

    private void Rest()
    {
        (_body.LocalPosition, _body.LocalEuler, _body.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        (_lid.LocalPosition, _lid.LocalEuler) = (Vector3.Zero, Vector3.Zero);
        foreach (var wall in _walls) wall.LocalEuler = Vector3.Zero;
    }

    /// <summary>Makes the box flatter and wider, or taller and thinner if the amount is negative.</summary>
    private void Squash(float amount) => _body.LocalScale = new(1 + amount / 2, 1 - amount, 1 + amount / 2);

    private Tween Play(float seconds, Action<float> show) => Tweens.Run(show, seconds).Ease(Ease.Linear);

    private Sequence Appear(float speed)
    {
        (_takesKnocks, _knocks) = (false, 0);
        _body.LocalPosition = Vector3.UnitY * DropHeight;
        return Tweens.Sequence()
            .Append(Play(0.7f / speed, t =>
            {
                _body.LocalPosition = Vector3.UnitY * DropHeight * (1 - t * t);
                _body.LocalEuler = new(0, 50 * (1 - t), 0);
                Squash(-0.15f * t);
            }))
            .Call(() => Landed?.Invoke())
            .Append(Play(0.9f / speed, t =>
            {
                Squash(0.3f * Swing(t, 4));
                _lid.LocalPosition = Vector3.UnitY * 0.22f * Arc(Math.Min(1, t * 1.5f));
            }))
            .Call(() => _takesKnocks = true);
    }

    private Tween Fidget() => Play(0.8f, t =>
    {
        var rock = Swing(t, 5);
        _body.LocalEuler = new(0, 0, 7 * rock);
        // Lift the tilted box a little, so that its edges don't sink into the floor.
        _body.LocalPosition = Vector3.UnitY * 0.08f * Math.Abs(rock);
        _lid.LocalPosition = Vector3.UnitY * 0.07f * Arc(t);
    });

    private Tween Jump()
    {
        // The box jumps higher with each of the first three knocks, and tilts to the other side each time.
        var vigour = Math.Min(++_knocks, 3);
        var side = _knocks % 2 * 2 - 1;
        return Play(0.5f, t =>
        {
            var air = Arc(Math.Min(1, t * 1.6f));
            _body.LocalPosition = Vector3.UnitY * 0.12f * vigour * air;
            _body.LocalEuler = new Vector3(0, 7, 4) * side * vigour * air;
            Squash(0.2f * Swing(t, 4));
            _lid.LocalPosition = Vector3.UnitY * 0.12f * vigour * Arc(t);
            _lid.LocalEuler = new(0, 0, -5 * side * vigour * Arc(t));
        });
    }

    private Sequence FallOpen()
    {
        _takesKnocks = false;
        return Tweens.Sequence()
            .Append(Play(0.6f, t =>
            {
                _lid.LocalPosition = new Vector3(0.9f * t, 4.2f * Ease.OutQuad(t), 0.5f * t);
                _lid.LocalEuler = new Vector3(40, 60, -110) * t;
            }))
            .Join(Play(0.6f, t =>
            {
                // The walls hit the floor, and bounce once.
                var angle = t < 0.4f ? 90 * t / 0.4f : 90 - 12 * Arc((t - 0.4f) / 0.6f);
                foreach (var wall in _walls) wall.LocalEuler = new(angle, 0, 0);
            }));
    }
}
