using System.Numerics;
using Game.GameCamera;
using Game.UI.Bubbles;
using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.App.Scenarios.Highlights;

/// <summary>
/// Gates the pointer during a highlight. It lies before every layer but the tutorial's own and swallows what isn't meant for the
/// target, so no other surface is switched off and nothing has to be switched on again.
/// </summary>
public sealed class Raycaster2d3dMediator : Component, IPointerSurface
{
    public enum TypeRaycaster { Empty, Raycast2D, Raycast3D }

    private TutorProjectorPopup _spotlight = null!;
    private TutorShapeOfObjectProjectorPopup? _overlay;
    private (SceneObject Object, bool IsBlocked)? _target2D;
    private bool _is3DBlocked;
    private SceneObject? _bubble;

    public TypeRaycaster Type { get; private set; }
    public int PointerOrder { get; private set; }

    public void Init(TutorProjectorPopup spotlight, TutorShapeOfObjectProjectorPopup overlay)
    {
        (_spotlight, _overlay) = (spotlight, overlay);
        // The spotlight's hole lies between the canvas and this.
        PointerOrder = ((IPointerSurface)overlay.Object.InParents<Canvas>()!).PointerOrder - 2;
    }

    public void SetRaycast2DTarget(SceneObject target, bool blockRaycast)
    {
        if (_target2D == (target, blockRaycast)) return;
        (Type, _target2D) = (TypeRaycaster.Raycast2D, (target, blockRaycast));
        _spotlight.Open(target, blockRaycast);
        _spotlight.SetColor(Color.Black.WithAlpha(0));
    }

    /// <param name="bubble">Hangs over the target, and takes clicks like it.</param>
    public void SetRaycast3DTarget(bool blockRaycast, SceneObject? bubble)
    {
        ResetTarget();
        (Type, _is3DBlocked, _bubble) = (TypeRaycaster.Raycast3D, blockRaycast, bubble);
    }

    public void ResetTarget()
    {
        if (Type == TypeRaycaster.Raycast2D) _spotlight.SimpleClose();
        (Type, _target2D) = (TypeRaycaster.Empty, null);
    }

    public PointerHit HitTest(Vector2 point)
    {
        if (_overlay is not { IsAlive: true, IsVisible: true }) return default;
        var swallowed = new PointerHit(_overlay.Object, IsUi: true);
        return Type == TypeRaycaster.Raycast3D && !_is3DBlocked ? HitBubble(point) ?? HitTarget(point) ?? swallowed : swallowed;
    }

    private PointerHit? HitBubble(Vector2 point)
    {
        if (_bubble is not { IsAlive: true }) return null;
        var hit = ((IPointerSurface)_bubble.InParents<Canvas>()!).HitTest(point);
        return hit.Object?.InParents<BubblePopup>()?.Object == _bubble ? hit : null;
    }

    private PointerHit? HitTarget(Vector2 point) =>
        CameraManager.MainCamera is { } camera
        && World.Rays.Cast(camera.ScreenRay(point), camera.Far, 1u << LayerCache.TutorialLayer) is { } hit
            ? new(hit.Object, Point: hit.Point)
            : null;
}
