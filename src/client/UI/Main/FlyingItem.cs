using System.Numerics;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Util;

namespace Game.UI.Main;

/// <summary>One icon of a reward, flying along a curve to its counter.</summary>
public sealed class FlyingItem : UiPanel<HudPanel>
{
    private Func<RectTransform, Vector2> _getFinishPoint = null!;
    private IFlyingItemConsumer _consumer = null!;
    private Vector2 _startPoint;
    private Vector2 _randomPoint;
    private long _amount;
    private float _currentTime;
    private float _finishTime;

    public bool IsFinished => _currentTime >= _finishTime;

    public static Vector2 GetQuadBezierPoint(Vector2 p0, Vector2 p1, Vector2 p2, float t) =>
        (1 - t) * (1 - t) * p0 + 2 * (1 - t) * t * p1 + t * t * p2;

    /// <param name="getFinishPoint">Where a rectangle lies in the space of this item's parent.</param>
    public void Initialize(Func<RectTransform, Vector2> getFinishPoint) => _getFinishPoint = getFinishPoint;

    public void Setup(IFlyingItemConsumer consumer, Item? item, Vector2 startPoint, Vector2 randomPoint, long amount)
    {
        (_consumer, _startPoint, _randomPoint, _amount) = (consumer, startPoint, randomPoint, amount);
        var settings = GameManager.UiSettings.HudSettings;
        _currentTime = 0;
        _finishTime = Luck.Between(settings.MinimumFlyingTime, settings.MaximumFlyingTime);
        Object.Get<ResourceView>()?.Setup(item is null ? new(consumer.ResourceSprite, null) : new ResourceView.Content(item));
        MoveTo(startPoint);
        Show();
    }

    /// <returns>False when the item has landed, which is one frame after it got there.</returns>
    public bool CanUpdate(float dt)
    {
        // The consumer may be gone with its screen.
        var isAwaited = _consumer.LandTransform.IsAlive;
        if (IsFinished || !isAwaited)
        {
            if (isAwaited) _consumer.ConsumePartialAmount(_amount);
            Hide();
            return false;
        }
        var target = _getFinishPoint(_consumer.LandTransform);
        _currentTime += dt;
        MoveTo(IsFinished ? target : GetQuadBezierPoint(_startPoint, _randomPoint, target, _currentTime / _finishTime));
        return true;
    }

    private void MoveTo(Vector2 point) => Transform.LocalPosition = new(point, 0);
}
