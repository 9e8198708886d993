/*
 * Times each press from pointer down to pointer up, and raises the event only for short ones.
 */
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI;

/// <summary>Reports quick taps on its object, and no long presses.</summary>
public sealed class UiClickHandler : UiComponent, IPointerDown, IPointerUp
{
    public const float TimeToReact = 0.15f;

    private double _pointerDownTime;

    public event Action? OnClickEvent;

    public void PointerDown(PointerEvent e) => _pointerDownTime = World.Clock.RealTime;

    public void PointerUp(PointerEvent e)
    {
        // Rounded to four decimals, 0.15003 seconds still counts as a tap, but 0.1502 doesn't.
        if (Math.Round(World.Clock.RealTime - _pointerDownTime, 4) <= TimeToReact) OnClickEvent.TryInvoke();
    }
}
