using System.Numerics;

namespace Moxa.Engine.Input;

/// <summary>What lies under a point of the screen.</summary>
/// <param name="Object">The object that was hit, or null.</param>
/// <param name="IsUi">Whether the object belongs to a screen and not to the town.</param>
/// <param name="Point">The point at which the object was hit, in world space.</param>
/// <param name="LeavesWheel">Whether the wheel is meant for the town although the object belongs to a screen.</param>
public readonly record struct PointerHit(SceneObject? Object, bool IsUi = false, Vector3 Point = default, bool LeavesWheel = false)
{
    public bool IsValid => Object is { IsAlive: true };
}

/// <summary>Something the pointer can hit: a canvas, or the town seen through its camera. Implemented by components.</summary>
public interface IPointerSurface
{
    /// <summary>
    /// Where surfaces overlap, the one with the highest order is hit. Of those with the same order, it is the one created last.
    /// </summary>
    int PointerOrder { get; }
    PointerHit HitTest(Vector2 point);
}

/// <summary>
/// The pointer in this frame, and its latest press. All events share one object, so copy the values that you need later.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 PressPosition { get; internal set; }
    /// <summary>How many pixels the pointer has moved since the last frame.</summary>
    public Vector2 Moved { get; internal set; }
    public PointerHit Hit { get; internal set; }
    public float Wheel { get; internal set; }
    public bool IsDragging { get; internal set; }
    /// <summary>Whether the pointer has moved away from this press by more than the drag threshold, even if nothing is dragged.</summary>
    public bool HasLeftPress { get; internal set; }
    /// <summary>
    /// Whether this press came so soon after a click, and so near to it, that the two may be a double click, even a slow one. Check this
    /// where a second click would undo the first.
    /// </summary>
    public bool IsSecondTap { get; internal set; }
    /// <summary>
    /// Whether this is the second or third press of a quick double or triple click. Check this where a second click would pay again: players
    /// who click twice a second mean every click.
    /// </summary>
    public bool IsRepeat { get; internal set; }
    /// <summary>Set it to false to keep this press from becoming a click.</summary>
    public bool IsEligibleForClick { get; set; }
}

// Components implement these to handle events. If the object that was hit has no handler, the event goes to the nearest parent with one.
public interface IPointerDown { void PointerDown(PointerEvent e); }
public interface IPointerUp { void PointerUp(PointerEvent e); }
public interface IPointerClick { void PointerClick(PointerEvent e); }
public interface IBeginDrag { void BeginDrag(PointerEvent e); }
public interface IDrag { void Drag(PointerEvent e); }
public interface IEndDrag { void EndDrag(PointerEvent e); }
public interface IPointerWheel { void PointerWheel(PointerEvent e); }

/// <summary>For components that handle the pointer only at times. While the property is false, events go to the parents.</summary>
public interface IPointerHandler { bool HandlesPointer { get; } }

/// <summary>Called for the object under the pointer and for all its parents.</summary>
public interface IPointerHover
{
    void PointerEnter(PointerEvent e);
    void PointerExit(PointerEvent e);
}

/// <summary>
/// A component whose object can be selected, such as a text field. Only one object is selected
/// at a time, and a press elsewhere deselects it.
/// </summary>
public interface ISelectable
{
    void Selected();
    void Deselected();
}

public enum CursorShape { Arrow, Hand, Text }

/// <summary>Changes the pointer's shape over its object and all below it.</summary>
public interface ICursorSource { CursorShape Cursor { get; } }
