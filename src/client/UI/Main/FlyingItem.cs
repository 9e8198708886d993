using System.Numerics;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Util;

namespace Game.UI.Main;

/// <summary>One icon of a reward, flying along a curve to its counter.</summary>
public sealed class FlyingItem : UiPanel<HudPanel>
{
    private const float EnlargedTime = 0.8f, EnlargedScale = 2.8f, EnlargedRise = 130;

    private Func<RectTransform, Vector2> _getFinishPoint = null!;
    private IFlyingItemConsumer _consumer = null!;
    private Vector2 _startPoint;
    private Vector2 _randomPoint;
    private long _amount;
    /// <summary>Seconds since the item took off. Below 0 while it is still shown enlarged.</summary>
    private float _currentTime;
    private float _finishTime;

    public bool IsFinished => _currentTime >= _finishTime;

    public static Vector2 GetQuadBezierPoint(Vector2 p0, Vector2 p1, Vector2 p2, float t) =>
        (1 - t) * (1 - t) * p0 + 2 * (1 - t) * t * p1 + t * t * p2;

    /// <param name="getFinishPoint">Returns the position of a rectangle in the space of this item's parent.</param>
    public void Initialize(Func<RectTransform, Vector2> getFinishPoint) => _getFinishPoint = getFinishPoint;

    public void Setup(IFlyingItemConsumer consumer, Item? item, Vector2 startPoint, Vector2 randomPoint, long amount)
    {
        (_consumer, _startPoint, _randomPoint, _amount) = (consumer, startPoint, randomPoint, amount);
        var settings = GameManager.UiSettings.HudSettings;
        _finishTime = Luck.Between(settings.MinimumFlyingTime, settings.MaximumFlyingTime);
        _currentTime = consumer.EnlargesItems ? -EnlargedTime : 0;
        Object.Get<ResourceView>()?.Setup(item is null ? new(consumer.ResourceSprite, null) : new ResourceView.Content(item));
        Place(target: startPoint);
        Show();
    }

    /// <returns>False when the flight is over: in the frame after the item's arrival, or when its consumer was destroyed.</returns>
    public bool CanUpdate(float dt)
    {
        // The consumer may have been destroyed with its screen.
        var isAwaited = _consumer.LandTransform.IsAlive;
        if (IsFinished || !isAwaited)
        {
            if (isAwaited) _consumer.ConsumePartialAmount(_amount);
            Hide();
            return false;
        }
        _currentTime += dt;
        Place(_getFinishPoint(_consumer.LandTransform));
        return true;
    }

    private void Place(Vector2 target)
    {
        var flown = Math.Clamp(_currentTime / _finishTime, 0, 1);
        // An enlarged item rises in the first half of EnlargedTime, and then stays up.
        var risen = Ease.OutBack(Math.Min(2 + 2 * _currentTime / EnlargedTime, 1));
        var emphasis = _consumer.EnlargesItems ? risen * (1 - flown) : 0;
        var point = GetQuadBezierPoint(_startPoint, _randomPoint, target, flown);
        Transform.LocalPosition = new(point.X, point.Y + EnlargedRise * emphasis, 0);
        Transform.LocalScale = new(float.Lerp(1, EnlargedScale, emphasis));
    }
}
