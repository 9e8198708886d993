using System.Numerics;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>
/// A hole in the dimmed screen. Inside the hole, the pointer hits the target even if something lies between, so the target gets hover,
/// press and click as usual.
/// </summary>
public sealed class TutorProjectorMouseEventHandler : UiComponent, IPointerSurface
{
    /// <summary>A button with this tag, such as a close button, works even while another part of its screen is highlighted.</summary>
    private const string ReachableTag = "StaysInReach";

    /// <summary>Whether this also catches the pointer everywhere outside the hole.</summary>
    [SceneField] private bool _coversScreen;

    private SceneObject? _target;
    private bool _blockInteraction;

    /// <summary>Behind the tutorial's own popups, but in front of all other layers.</summary>
    int IPointerSurface.PointerOrder => Canvas.PointerOrder - 1;

    private IPointerSurface Canvas => field ??= Object.InParents<Canvas>()!;

    public void Init(SceneObject target, bool blockInteraction) => (_target, _blockInteraction) = (target, blockInteraction);

    /// <summary>Whether a click would now reach any button with the tag <see cref="ReachableTag"/>.</summary>
    public static bool IsAnyButtonInReach(World world)
    {
        foreach (var button in world.Active<Button>())
        {
            if (button.Object.Tag != ReachableTag) continue;
            var hit = world.Pointers.HitTest(button.Transform.GetCenterOfRectTransformInScreenSpace());
            if (PointerEvents.FindHandler<IPointerClick>(hit.Object) == button.Object) return true;
        }
        return false;
    }

    public PointerHit HitTest(Vector2 point)
    {
        var isInside = _target is { IsAlive: true, Transform: RectTransform }
            ? _target.AreaOnCanvas().Contains(World.Canvases.FromPixels(point).AsVector2())
            : Rect.Rect.Contains(World.Canvases.FromPixels(point, Rect));
        if (!isInside) return _coversScreen ? FindReachable(point) : default;
        // The target may be a card with a button inside. A target without a button, such as a bar, takes no clicks.
        return !_blockInteraction && _target is { IsAlive: true } && _target.InChildren<IPointerClick>() is Component handler
            ? new(handler.Object, IsUi: handler.Transform is RectTransform)
            : new(Object, IsUi: true);
    }

    private PointerHit FindReachable(Vector2 point)
    {
        if (!_blockInteraction && _target is { IsAlive: true } && _target.InParents<Canvas>() is IPointerSurface screen)
        {
            var hit = screen.HitTest(point);
            if (PointerEvents.FindHandler<IPointerClick>(hit.Object) is { Tag: ReachableTag }) return hit;
        }
        return new(Object, IsUi: true);
    }
}
