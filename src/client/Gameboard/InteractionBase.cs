using Game.Input;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.Gameboard;

/// <summary>Turns pointer events on an object in the town into clicks, long presses and drags.</summary>
public abstract class InteractionBase : Component,
    IPointerClick, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag, IDynamicInputHandler
{
    /// <summary>Seconds.</summary>
    public const double DetectLongPressInterval = 0.3;

    /// <summary>When the press began, in real time; 0 when it can't become a long press any more.</summary>
    private double _touchStartTime;
    private bool _longTouchHandled;

    public bool IsDragging { get; private set; }

    /// <summary>True keeps the camera from reacting to a press on this object.</summary>
    public virtual bool CanHandlePointerDown { get; set; }
    public virtual bool CanHandleDoubleTap => false;

    public void PointerDown(PointerEvent e)
    {
        _longTouchHandled = false;
        _touchStartTime = World.Clock.RealTime;
        OnPointerDown(e);
    }

    public void PointerUp(PointerEvent e)
    {
        _touchStartTime = 0;
        OnPointerUp(e);
    }

    public void BeginDrag(PointerEvent e)
    {
        _touchStartTime = 0;
        IsDragging = true;
        OnBeginDrag(e);
    }

    public void Drag(PointerEvent e) => OnDrag(e);

    public void EndDrag(PointerEvent e)
    {
        OnEndDrag(e);
        IsDragging = false;
    }

    public void PointerClick(PointerEvent e)
    {
        // At the end of a drag a click is reported, too, before EndDrag is called.
        if (IsDragging || _longTouchHandled || !e.IsEligibleForClick) return;
        if (GameManager.Instance.Minigames.CheckDisabledWithSearch(Object)) return;
        if (OnClick()) e.IsEligibleForClick = false;
    }

    /// <summary>Detects long presses.</summary>
    protected override void OnFrame(float seconds)
    {
        if (_touchStartTime <= 0 || World.Clock.RealTime - _touchStartTime <= DetectLongPressInterval) return;
        _touchStartTime = 0;
        if (GameManager.Instance.Cameras.Input.IsBlocked || GameManager.Instance.Minigames.IsSearching) return;
        _longTouchHandled = true;
        OnHoldTouch();
    }

    /// <returns>Whether the click is handled, so that nothing else reacts to it.</returns>
    protected virtual bool OnClick() => true;
    protected virtual bool OnHoldTouch() => false;
    protected virtual void OnBeginDrag(PointerEvent e) { }
    protected virtual void OnDrag(PointerEvent e) { }
    protected virtual void OnEndDrag(PointerEvent e) { }
    protected virtual void OnPointerDown(PointerEvent e) { }
    protected virtual void OnPointerUp(PointerEvent e) { }
}
