using Moxa.Engine.Animation;

namespace Moxa.Engine.Ui;

/// <summary>When a list is opened, its first items grow to their full size one after the other.</summary>
public sealed class Arriving : UiComponent
{
    private const float Apart = 0.03f, Time = 0.15f, SmallestScale = 0.9f;
    private const int Most = 8;

    private float _age;

    protected override void OnEnabled() => _age = 0;

    protected override void OnFrame(float seconds)
    {
        if (_age > Most * Apart + Time) return;
        _age += seconds;
        for (var i = 0; i < Math.Min(Most, Rect.Children.Count); i++)
            Rect.Children[i].LocalScale = new(float.Lerp(SmallestScale, 1, Ease.OutCubic(Math.Clamp((_age - i * Apart) / Time, 0, 1))));
    }
}
