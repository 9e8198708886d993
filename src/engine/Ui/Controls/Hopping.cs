using System.Numerics;
using Moxa.Engine.Animation;

namespace Moxa.Engine.Ui;

/// <summary>Lets an object pop up when it appears, and then hop every few seconds to draw attention.</summary>
public sealed class Hopping : UiComponent
{
    private const float PopTime = 0.2f, HopTime = 0.3f, Pause = 4, Height = 10;

    private float _age;

    protected override void OnEnabled() => _age = 0;
    protected override void OnDisabled() => (Rect.LocalScale, Rect.Shift) = (Vector3.One, Vector2.Zero);

    protected override void OnFrame(float seconds)
    {
        _age += seconds;
        var scale = _age < PopTime ? Ease.OutBack(_age / PopTime) : 1;
        if (Rect.LocalScale.X != scale) Rect.LocalScale = new(scale);
        var hop = _age % Pause - (Pause - HopTime);
        var shift = hop > 0 ? Height * MathF.Sin(hop / HopTime * MathF.PI) : 0;
        if (Rect.Shift.Y != shift) Rect.Shift = new(0, shift);
    }
}
