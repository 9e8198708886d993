using System.Numerics;

namespace Moxa.Engine.Ui;

/// <summary>What decides the width or the height of an object.</summary>
public enum SizeMode
{
    /// <summary>The length is set by code or in the screen's file.</summary>
    Fixed,
    /// <summary>The length follows from the object's content: its text, its picture or its children.</summary>
    Fit,
    /// <summary>The object takes the space that is still free in its parent.</summary>
    Fill,
}

/// <summary>
/// The place of an object on a screen: a rectangle that is held by anchors. An anchor is a point of the parent's rectangle, from (0, 0) at
/// its lower left to (1, 1) at its upper right. Lengths are canvas units, y grows upwards.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 _middle = new(0.5f);

    private Vector2 _reference;         // The point from which AnchoredPosition is measured, in the parent's space.

    [SceneField]
    public Vector2 AnchorMin { get; set { field = value; Place(); } } = _middle;
    [SceneField]
    public Vector2 AnchorMax { get; set { field = value; Place(); } } = _middle;

    /// <summary>The point of the rectangle that lies at the object's position. The object turns and grows about this point.</summary>
    [SceneField]
    public Vector2 Pivot { get; set { field = value; Place(); } } = _middle;

    /// <summary>
    /// How much larger the rectangle is than the area between its anchors. If the anchors are one point, this is the rectangle's size.
    /// </summary>
    [SceneField]
    public Vector2 SizeDelta { get; set { field = value; Place(); } } = new(100);

    /// <summary>The offset of the pivot from the anchors.</summary>
    [SceneField]
    public Vector2 AnchoredPosition
    {
        get => new Vector2(LocalPosition.X, LocalPosition.Y) - _reference - Shift;
        set => LocalPosition = new(_reference + value + Shift, LocalPosition.Z);
    }

    /// <summary>A temporary offset from the object's place, such as for the text of a pressed button. Layouts keep it.</summary>
    public Vector2 Shift
    {
        get;
        set
        {
            LocalPosition += new Vector3(value - field, 0);
            field = value;
        }
    }

    /// <summary>What decides how wide, and how high, the rectangle is.</summary>
    [SceneField]
    public SizeMode WidthMode { get; set { field = value; InvalidateLayout(); } }
    [SceneField]
    public SizeMode HeightMode { get; set { field = value; InvalidateLayout(); } }

    /// <summary>Whether rows, columns and grids leave the object where it is.</summary>
    [SceneField]
    public bool IgnoreLayout { get; set { field = value; InvalidateLayout(); } }

    public Vector2 Size => Rect.Size;

    /// <summary>Whether the size follows from text, pictures or children in at least one direction.</summary>
    public bool FitsContent => WidthMode == SizeMode.Fit || HeightMode == SizeMode.Fit;

    /// <summary>The rectangle in the object's own space, whose zero is the pivot.</summary>
    public Rect Rect { get; private set; } = new(-50, -50, 100, 100);

    /// <summary>Gives the rectangle this size, whatever its anchors span.</summary>
    public void SetSize(Vector2 size) => SizeDelta += size - Size;

    /// <summary>Fills the parent, leaving a border.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        SizeDelta = -new Vector2(left + right, bottom + top);
        AnchoredPosition = new Vector2(left, bottom) + Pivot * SizeDelta;
    }

    /// <summary>The size a row, column or grid has found for the object and is about to give it.</summary>
    internal Vector2 Wanted { get; set; }

    /// <summary>Marks the canvas, so that its layout is updated before the next frame is drawn.</summary>
    public void InvalidateLayout()
    {
        for (Transform? above = this; above is not null; above = above.Parent)
            if (above.Object.Get<Canvas>() is { } canvas) { canvas.IsLayoutStale = true; return; }
    }

    protected override void OnEnabled() => InvalidateLayout();
    protected override void OnDisabled() => InvalidateLayout();
    protected override void OnChildrenChanged() => InvalidateLayout();
    protected override void OnAttached() => Place();

    /// <summary>Updates the rectangle from that of the parent, and then those of the children.</summary>
    private void Place()
    {
        var area = Parent is RectTransform parent ? parent.Rect : default;
        var reference = area.Min + area.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
        if (reference != _reference)
        {
            LocalPosition += new Vector3(reference - _reference, 0);
            _reference = reference;
        }
        var size = area.Size * (AnchorMax - AnchorMin) + SizeDelta;
        var rect = new Rect(-Pivot * size, (Vector2.One - Pivot) * size);
        if (rect == Rect) return;
        Rect = rect;
        for (var i = 0; i < Children.Count; i++) (Children[i] as RectTransform)?.Place();
        InvalidateLayout();
    }
}
