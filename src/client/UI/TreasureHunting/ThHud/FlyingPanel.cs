using System.Numerics;
using Moxa.Engine;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>A panel that rises from a place of the board and then disappears, unless the tutorial holds it.</summary>
public abstract class FlyingPanel : UiPanel<ThHudPopup>
{
    /// <summary>In canvas units, which grow with the window.</summary>
    private const float FlyingDistance = 300;

    private Transform? _anchor;
    private float _time;
    private float _offset;

    protected abstract bool IsTilePinned { get; }
    protected abstract float FlyingDuration { get; }
    protected virtual bool WasHold => false;

    /// <summary>Lets this panel start below the previous one, if both rise from the same place.</summary>
    public void CalculateOffset(FlyingPanel? previous)
    {
        if (!IsTilePinned || previous is not { IsAlive: true } || previous._anchor != _anchor) return;
        _offset = -(MathF.Abs(previous.Rect.Shift.Y) + (previous.Rect.Size.Y + Rect.Size.Y) / 2);
    }

    protected void Setup(Transform anchor) => (_anchor, _time, _offset) = (anchor, 0, 0);

    protected override void OnLateFrame(float seconds)
    {
        _time += seconds;
        Rect.Shift = Vector2.Zero;
        if (IsTilePinned) Rect.PlaceOver(_anchor);
        Rect.Shift = new(0, Math.Clamp(_time / FlyingDuration, 0, 1) * FlyingDistance + _offset);
        if (_time >= FlyingDuration && !WasHold) Object.Destroy();
    }
}
