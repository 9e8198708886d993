using Game.Utility;
using Moxa.Engine.Input;

namespace Game.Gameboard;

/// <summary>A click on the portal opens the briefing. It is never selected, and never moved.</summary>
public sealed class ThPortalInteraction : BuildingInteraction
{
    protected override bool OnClick()
    {
        (Building as ThPortalObject)?.TryInteract().HandleErrors();
        return true;
    }

    protected override bool OnHoldTouch() => true;
    protected override void OnBeginDrag(PointerEvent e) { }
    protected override void OnEndDrag(PointerEvent e) { }
}
