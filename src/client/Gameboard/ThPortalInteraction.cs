using Game.Utility;
using Moxa.Engine.Input;

namespace Game.Gameboard;

/// <summary>Opens the briefing on a click on the portal. The portal is never selected, and never moved.</summary>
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
