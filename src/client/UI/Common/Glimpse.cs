/*
 * Enabling puts the object at the start point and runs a repeating sequence of one linear pass and
 * a pause; disabling kills it, so each enabling starts afresh.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Moves its object from one point to another again and again, for example a gleam over a picture.</summary>
public sealed class Glimpse : UiComponent
{
    [SceneField] private Vector2 _moveFrom;
    [SceneField] private Vector2 _moveTo;
    [SceneField] private float _animationDuration = 1;
    [SceneField] private float _finishDelayDuration;

    private Tween? _animation;

    public void SaveFromPoint() => _moveFrom = Rect.AnchoredPosition;
    public void SaveToPoint() => _moveTo = Rect.AnchoredPosition;

    protected override void OnEnabled()
    {
        Rect.AnchoredPosition = _moveFrom;
        // Both points are read at every step, so a point saved meanwhile affects the running pass,
        // while the durations are read only here.
        var pass = World.Tweens.Run(t => Rect.AnchoredPosition = Vector2.Lerp(_moveFrom, _moveTo, t), _animationDuration);
        _animation = World.Tweens.Sequence().Append(pass).Wait(_finishDelayDuration).Repeat().On(this);
    }

    protected override void OnDisabled() => _animation?.Kill();
}
