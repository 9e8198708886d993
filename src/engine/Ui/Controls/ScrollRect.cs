using System.Numerics;
using Moxa.Engine.Input;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>
/// Shows a part of a larger content, which the player moves by dragging it or with the wheel. The content
/// slides on when it is let go, and stops at its ends.
/// </summary>
public sealed class ScrollRect : UiComponent, IPointerHandler, IPointerDown, IBeginDrag, IDrag, IEndDrag, IPointerWheel
{
    private const float NotchLength = 140;
    private const float WheelTime = 0.08f;          // Seconds until two thirds of the wheel's distance are scrolled.
    private const float SpeedKeptPerSecond = 0.05f;
    private const float SlowestSpeed = 12;

    private Vector2 _speed;
    private Vector2 _wheel;
    private Vector2 _pulled;             // How far the content was dragged in this frame.
    private bool _isDragged;

    [SceneField]
    public RectTransform Content { get; set; } = null!;

    /// <summary>The window on the content: this object's own rectangle unless another is given.</summary>
    [SceneField]
    public RectTransform? Viewport { get; set; }

    /// <summary>A hint that is shown as long as there is more below.</summary>
    [SceneField]
    public SceneObject? More { get; set; }
    [SceneField]
    public bool Horizontal { get; set; }
    [SceneField]
    public bool Vertical { get; set; } = true;

    public event Action<Vector2>? Changed;

    /// <summary>Canvas units a second.</summary>
    public Vector2 Velocity { get => _speed; set => _speed = value; }

    /// <summary>(0, 0) shows the content's lower left end, (1, 1) its upper right; a content that fits is at (0, 1).</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (from, to) = Range;
            var way = to - from;
            var place = Place - from;
            return new(way.X > 0 ? 1 - place.X / way.X : 0, way.Y > 0 ? 1 - place.Y / way.Y : 1);
        }
        set
        {
            var (from, to) = Range;
            MoveTo(from + (Vector2.One - value) * (to - from));
        }
    }

    /// <summary>A list whose content fits into it leaves the pointer to the list around it.</summary>
    bool IPointerHandler.HandlesPointer => Horizontal && Content.Size.X > View.Size.X || Vertical && Content.Size.Y > View.Size.Y;

    private RectTransform View => Viewport ?? Rect;

    /// <summary>The position of the content's lower left corner, relative to that of the view.</summary>
    private Vector2 Place => new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y) + Content.Rect.Min - View.Rect.Min;

    /// <summary>The range in which <see cref="Place"/> can be. A content that fits is at the top left.</summary>
    private (Vector2 From, Vector2 To) Range
    {
        get
        {
            var spare = View.Size - Content.Size;
            return (new(Math.Min(0, spare.X), spare.Y), new(0, Math.Max(0, spare.Y)));
        }
    }

    public void StopMovement() => _speed = _wheel = Vector2.Zero;

    /// <summary>
    /// Scrolls smoothly by this many canvas units, as the wheel does; positive values show what lies to the right or above.
    /// </summary>
    public void ScrollBy(Vector2 way)
    {
        _wheel -= way;
        _speed = Vector2.Zero;
    }

    /// <summary>Scrolls as little as is needed to show all of an object in the content.</summary>
    public void Show(RectTransform part)
    {
        var min = View.ToLocal(part.ToWorld(new(part.Rect.Min, 0)));
        var max = View.ToLocal(part.ToWorld(new(part.Rect.Max, 0)));
        var view = View.Rect;
        var shift = new Vector2(
            min.X < view.Min.X ? view.Min.X - min.X : Math.Min(0, view.Max.X - max.X),
            max.Y > view.Max.Y ? view.Max.Y - max.Y : Math.Max(0, view.Min.Y - min.Y));
        StopMovement();
        MoveTo(Place + shift);
    }

    public void PointerDown(PointerEvent e) => StopMovement();

    public void BeginDrag(PointerEvent e) => (_isDragged, _pulled) = (true, Vector2.Zero);

    public void Drag(PointerEvent e)
    {
        var way = e.Moved / World.Canvases.Scale;
        MoveTo(Place + way);
        _pulled += way;
    }

    public void EndDrag(PointerEvent e) => _isDragged = false;

    public void PointerWheel(PointerEvent e)
    {
        // The wheel scrolls sideways if the list can't scroll up and down.
        _wheel += Vertical ? new Vector2(0, -e.Wheel * NotchLength) : new Vector2(e.Wheel * NotchLength, 0);
        _speed = Vector2.Zero;
    }

    // End the drag here: a list that is closed during a drag isn't told when the pointer is released.
    protected override void OnDisabled()
    {
        _isDragged = false;
        StopMovement();
    }

    protected override void OnFrame(float seconds)
    {
        if (_isDragged)
        {
            // The speed is an average over a few frames: in the last frame, the pointer may have jerked or stopped.
            _speed = Vector2.Lerp(_speed, _pulled / World.Clock.UnscaledDelta, 0.4f);
            _pulled = Vector2.Zero;
            return;
        }
        if (_wheel != Vector2.Zero)
        {
            var step = _wheel * (1 - MathF.Exp(-seconds / WheelTime));
            _wheel -= step;
            if (_wheel.LengthSquared() < 0.25f) (step, _wheel) = (step + _wheel, Vector2.Zero);
            MoveTo(Place + step);
        }
        if (_speed == Vector2.Zero) return;
        _speed *= MathF.Pow(SpeedKeptPerSecond, seconds);
        if (_speed.Length() < SlowestSpeed) _speed = Vector2.Zero;
        MoveTo(Place + _speed * seconds);
    }

    /// <summary>Brings the content back into its range, because it may have grown or shrunk.</summary>
    protected override void OnLateFrame(float seconds)
    {
        MoveTo(Place);
        if (More is not null && More.ActiveSelf != (Place.Y < Range.To.Y - 1)) More.SetActive(!More.ActiveSelf);
    }

    private void MoveTo(Vector2 place)
    {
        var (from, to) = Range;
        var before = Place;
        var allowed = Vector2.Clamp(place, from, to);
        if (!Horizontal) allowed.X = before.X;
        if (!Vertical) allowed.Y = before.Y;
        if (allowed == before) return;
        Content.LocalPosition += new Vector3(allowed - before, 0);
        Changed.TryInvoke(NormalizedPosition);
    }
}

/// <summary>A bar beside a list. It shows which part of the list is visible, and scrolls the list when it is dragged.</summary>
public sealed class ScrollBar : UiComponent, IPointerDown, IDrag
{
    private const float LeastThumb = 48;

    private ScrollRect? _list;

    [SceneField]
    public RectTransform Thumb { get; set; } = null!;

    public void PointerDown(PointerEvent e) => Drag(e);

    public void Drag(PointerEvent e)
    {
        if (_list is null) return;
        var way = Rect.Size.Y - Thumb.Size.Y;
        var point = World.Canvases.FromPixels(e.Position, Rect).Y - Rect.Rect.Min.Y - Thumb.Size.Y / 2;
        _list.StopMovement();
        if (way > 0) _list.NormalizedPosition = _list.NormalizedPosition with { Y = Math.Clamp(point / way, 0, 1) };
    }

    protected override void OnCreated() => _list = Object.InParents<ScrollRect>();

    protected override void OnLateFrame(float seconds)
    {
        if (_list is null) return;
        var seen = (_list.Viewport ?? _list.Rect).Size.Y / Math.Max(1, _list.Content.Size.Y);
        Thumb.Object.SetActive(seen < 0.999f);
        Object.Get<Graphic>()?.Enabled = seen < 0.999f;
        if (seen >= 0.999f) return;
        var length = Math.Min(Rect.Size.Y, Math.Max(LeastThumb, Rect.Size.Y * seen));
        if (MathF.Abs(Thumb.Size.Y - length) > 0.5f) Thumb.SetSize(new(Thumb.Size.X, length));
        Thumb.AnchoredPosition = new(0, (Rect.Size.Y - length) * _list.NormalizedPosition.Y);
    }
}
