using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting;

/// <summary>Draws attention to its object: while this component is enabled, the object grows and wiggles again and again.</summary>
public sealed class Beckoning : UiComponent
{
    private const float WiggleTime = 0.6f, Swell = 0.16f, Degrees = 8;

    private float _age;

    /// <summary>Seconds from one wiggle to the next.</summary>
    [SceneField] public float Period { get; set; } = 1.6f;

    protected override void OnEnabled() => _age = 0;
    protected override void OnDisabled() => (Rect.LocalScale, Rect.LocalEuler) = (Vector3.One, Vector3.Zero);

    protected override void OnFrame(float seconds)
    {
        _age = (_age + seconds) % Period;
        var phase = Math.Min(1, _age / WiggleTime) * MathF.PI;
        Rect.LocalScale = new(1 + Swell * MathF.Sin(phase));
        Rect.LocalEuler = new(0, 0, Degrees * MathF.Sin(phase) * MathF.Sin(4 * phase));
    }
}
