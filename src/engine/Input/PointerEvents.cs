using System.Numerics;
using Moxa.Engine.Ui;

namespace Moxa.Engine.Input;

/// <summary>
/// Turns mouse input into events for the objects under the pointer. A press ends in this order: release, click, drag end. So a click
/// handler can still see whether the press was a drag.
/// </summary>
public sealed class PointerEvents
{
    /// <summary>
    /// The largest time in seconds, and distance in pixels, between the two presses of a double click. Most desktops allow half a second,
    /// and the game sees a press up to a frame later.
    /// </summary>
    private const double DoubleClickTime = 0.55;
    private const float DoubleClickSlip = 20;
    /// <summary>
    /// The largest time between two presses of which only the first is meant. Players who mean every click make about two a second.
    /// </summary>
    private const double RepeatTime = 0.375;
    /// <summary>
    /// How long ago the last press must be when a button that needs a pause is clicked. Players who click on and on rest up to 0.6 seconds.
    /// </summary>
    private const double PauseTime = 0.7;
    /// <summary>How many pixels apart two presses may be that count as made at one place: hands drift while they click on and on.</summary>
    private const float PressSlip = 40;

    private readonly World _world;
    private readonly List<SceneObject> _hovered = [];
    private readonly List<SceneObject> _hoveredBefore = [];
    private SceneObject? _pressed;
    private SceneObject? _dragged;
    private PointerHit? _top;
    private double _pressTime = double.MinValue;
    /// <summary>The number of presses in the current double or triple click.</summary>
    private int _taps;
    private Click _lastClick = new(null, 0, null, default, double.MinValue, IsSecondTap: false);

    internal PointerEvents(World world) => _world = world;

    /// <summary>How many pixels the pointer has to move away from its press before it drags.</summary>
    public float DragThreshold { get; set; } = 8;

    public PointerEvent Current { get; } = new();

    /// <summary>
    /// Whether something was clicked in this frame. The end of a drag doesn't count; a press that moved without dragging anything does.
    /// </summary>
    public bool HasClicked { get; private set; }

    /// <summary>What lies under the pointer. It is looked up once a frame and stays the same until the next.</summary>
    public PointerHit Top => _top ??= HitTest(_world.Input.Pointer);

    public bool IsOverUi => Top is { IsValid: true, IsUi: true };

    /// <summary>The pointer's shape, which the object under the pointer can change.</summary>
    public CursorShape Cursor
    {
        get
        {
            for (var o = Top.Object; o is not null; o = o.Parent)
                if (o.Get<ICursorSource>() is { Cursor: not CursorShape.Arrow and var shape }) return shape;
            return CursorShape.Arrow;
        }
    }

    /// <summary>The one object that is selected, if any.</summary>
    public SceneObject? Selected { get => field is { IsAlive: true } ? field : null; private set; }

    public PointerHit HitTest(Vector2 point)
    {
        var best = default(PointerHit);
        var order = int.MinValue;
        foreach (var surface in _world.Active<IPointerSurface>())
        {
            if (surface.PointerOrder < order) continue;
            var hit = surface.HitTest(point);
            if (hit.IsValid) (best, order) = (hit, surface.PointerOrder);
        }
        return best;
    }

    /// <summary>The object itself, or its nearest parent, with a running component that handles the event.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? start) where T : class
    {
        for (var o = start; o is not null; o = o.Parent)
            foreach (var component in o.ComponentList)
                if (component is T && component.IsRunning && component is not IPointerHandler { HandlesPointer: false }) return o;
        return null;
    }

    /// <summary>Sends an event to all running handlers on one object.</summary>
    public void Send<T>(SceneObject? target, Action<T, PointerEvent> tell) where T : class
    {
        if (target is not { IsAlive: true }) return;
        var components = _world.BorrowList();
        components.AddRange(target.Components);
        foreach (var component in components)
        {
            if (component is not T handler || !component.IsRunning) continue;
            try { tell(handler, Current); }
            catch (Exception e) { _world.Report(e); }
        }
        _world.ReturnList(components);
    }

    public void Select(SceneObject? target)
    {
        if (target == Selected) return;
        var before = Selected;
        Selected = target;
        Send<ISelectable>(before, static (s, _) => s.Deselected());
        Send<ISelectable>(target, static (s, _) => s.Selected());
    }

    internal void Process()
    {
        var input = _world.Input;
        _top = input.HasPointer ? null : default(PointerHit);
        HasClicked = false;
        Current.Moved = input.Pointer - Current.Position;
        Current.Position = input.Pointer;
        Current.Hit = Top;
        Current.Wheel = input.Wheel;

        Hover(Top.Object);
        if (input.WasPressed(MouseButton.Left)) Press();
        if (input.WasReleased(MouseButton.Left)) Release(click: input.HasPointer);
        else if (input.IsDown(MouseButton.Left) && Current.Moved != Vector2.Zero) Drag();
        if (input.Wheel != 0) Send<IPointerWheel>(FindHandler<IPointerWheel>(Top.Object), static (h, e) => h.PointerWheel(e));
    }

    private void Press()
    {
        var rest = SecondsSince(_pressTime, Current.PressPosition, PressSlip);
        _pressTime = _world.Clock.RealTime;
        Current.PressPosition = Current.Position;
        Current.IsDragging = Current.HasLeftPress = false;
        // After the third press of a triple click, a new one begins. Otherwise, whoever clicks on and on would only ever click once.
        _taps = rest <= RepeatTime && _taps < 3 ? _taps + 1 : 1;
        Current.IsRepeat = _taps > 1;
        var isQuick = SecondsSince(_lastClick.PressTime, _lastClick.Position, DoubleClickSlip) <= DoubleClickTime;
        Current.IsSecondTap = isQuick && (Current.IsRepeat || !_lastClick.IsSecondTap);
        var target = FindHandler<IPointerClick>(Top.Object);
        // The press may have been made at any time since the last frame, which is long when it opens a screen.
        Current.IsEligibleForClick = target?.Get<Button>() is { NeedsPause: true }
            ? rest - _world.Clock.UnscaledDelta > PauseTime
            : !isQuick || IsMeantFor(target);
        // Otherwise the second half of a double click would deselect a text field of the screen that the first half has opened.
        if (Current.IsEligibleForClick || Selected?.Get<InputField>() is null) Select(FindHandler<ISelectable>(Top.Object));
        _pressed = FindHandler<IPointerDown>(Top.Object);
        _dragged = FindHandler<IDrag>(Top.Object);
        Send<IPointerDown>(_pressed, static (h, e) => h.PointerDown(e));
        // A press stops a list that is still sliding, whatever is pressed in it.
        if (_dragged != _pressed) Send<IPointerDown>(_dragged, static (h, e) => h.PointerDown(e));
        // Remember an object that only handles clicks, too: it is clicked only if the press began on it.
        _pressed ??= FindHandler<IPointerClick>(Top.Object);
    }

    /// <summary>The time since an earlier press, or infinity if that was at another place.</summary>
    private double SecondsSince(double time, Vector2 place, float slip) =>
        Vector2.Distance(Current.Position, place) <= slip ? _world.Clock.RealTime - time : double.PositiveInfinity;

    /// <summary>
    /// Whether the second half of a double click may click the target. The first half may have opened or closed a screen, or moved a button
    /// or the town's camera: then the player hasn't seen yet what is there now.
    /// </summary>
    private bool IsMeantFor(SceneObject? target) =>
        target == _lastClick.Target && target?.ActivationCount == _lastClick.Activations
        || SeriesOf(target) is { } series && series == _lastClick.Series;

    private static string? SeriesOf(SceneObject? target) => target?.Get<Button>()?.Series;

    private void Drag()
    {
        Current.HasLeftPress |= Vector2.Distance(Current.Position, Current.PressPosition) >= DragThreshold;
        if (_dragged is null || !Current.HasLeftPress) return;
        if (!Current.IsDragging)
        {
            Current.IsDragging = true;
            Send<IBeginDrag>(_dragged, static (h, e) => h.BeginDrag(e));
        }
        if (_pressed != _dragged)
        {
            // A button inside a list is released when the list starts to scroll.
            Send<IPointerUp>(_pressed, static (h, e) => h.PointerUp(e));
            _pressed = null;
            Current.IsEligibleForClick = false;
        }
        Send<IDrag>(_dragged, static (h, e) => h.Drag(e));
    }

    private void Release(bool click)
    {
        var (pressed, dragged) = (_pressed, _dragged);
        Send<IPointerUp>(pressed, static (h, e) => h.PointerUp(e));
        if (click && Current.IsEligibleForClick && pressed is not null && FindHandler<IPointerClick>(Top.Object) == pressed)
        {
            HasClicked = !Current.IsDragging;
            if (HasClicked)
                _lastClick = new(pressed, pressed.ActivationCount, SeriesOf(pressed), Current.Position, _pressTime, Current.IsSecondTap);
            Send<IPointerClick>(pressed, static (h, e) => h.PointerClick(e));
        }
        if (Current.IsDragging) Send<IEndDrag>(dragged, static (h, e) => h.EndDrag(e));
        Current.IsDragging = Current.IsEligibleForClick = false;
        _pressed = _dragged = null;
    }

    private void Hover(SceneObject? top)
    {
        if (top == (_hovered.Count > 0 ? _hovered[0] : null)) return;
        _hoveredBefore.Clear();
        _hoveredBefore.AddRange(_hovered);
        _hovered.Clear();
        for (var o = top; o is not null; o = o.Parent) _hovered.Add(o);
        foreach (var o in _hoveredBefore) if (!_hovered.Contains(o)) Send<IPointerHover>(o, static (h, e) => h.PointerExit(e));
        for (var i = _hovered.Count - 1; i >= 0; i--)
            if (!_hoveredBefore.Contains(_hovered[i])) Send<IPointerHover>(_hovered[i], static (h, e) => h.PointerEnter(e));
    }

    /// <param name="Activations">How often the target had become active before it was clicked.</param>
    private readonly record struct Click(
        SceneObject? Target, int Activations, string? Series, Vector2 Position, double PressTime, bool IsSecondTap);
}
