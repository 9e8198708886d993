using System.Numerics;
using Moxa.Engine.Drawing;
using static Moxa.Engine.Ui.Align;

namespace Moxa.Engine.Ui;

/// <summary>Arranges the active children of its object.</summary>
public abstract class LayoutGroup : UiComponent, IContent
{
    [SceneField]
    public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>The space between neighbours.</summary>
    [SceneField]
    public float Gap { get; set => Change(ref field, value); }

    /// <summary>Where the children stand when there is room to spare.</summary>
    [SceneField]
    public HorizontalAlign Align { get; set => Change(ref field, value); }
    [SceneField]
    public VerticalAlign VerticalAlign { get; set => Change(ref field, value); }

    public abstract Vector2 Measure(float width);
    protected internal abstract void Arrange();

    /// <summary>The next child from this index on that takes part in the layout, or null.</summary>
    protected RectTransform? Next(ref int index)
    {
        while (index < Transform.Children.Count)
            if (Transform.Children[index++] is RectTransform { IgnoreLayout: false } child && child.Object.ActiveSelf) return child;
        return null;
    }

    /// <summary>Places a child. The distances are those between the upper left corners of the child and of this rectangle.</summary>
    protected void Put(RectTransform child, float right, float down, Vector2 size)
    {
        child.SetSize(size);
        var corner = new Vector2(Rect.Rect.Min.X + right, Rect.Rect.Max.Y - down - size.Y);
        child.LocalPosition = new(corner + child.Pivot * size + child.Shift, child.LocalPosition.Z);
    }

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsAlive) Rect.InvalidateLayout();
    }
}

/// <summary>Children side by side, from left to right.</summary>
public sealed class Row : LayoutGroup
{
    public Row() => VerticalAlign = VerticalAlign.Middle;

    public override Vector2 Measure(float width)
    {
        var used = FindWidths(float.PositiveInfinity);
        // If there isn't enough room, a text gets only the width that the others leave, and becomes higher.
        if (used > width - Padding.Width) used = FindWidths(width - Padding.Width, fill: true);
        var height = 0f;
        for (var i = 0; Next(ref i) is { } child;) height = Math.Max(height, child.Wanted.Y);
        return new(used + Padding.Width, height + Padding.Height);
    }

    protected internal override void Arrange()
    {
        var inner = Rect.Size - new Vector2(Padding.Width, Padding.Height);
        var x = Padding.Left + (inner.X - FindWidths(inner.X, fill: true)) * Share(Align);
        for (var i = 0; Next(ref i) is { } child;)
        {
            var height = child.HeightMode switch
            {
                SizeMode.Fill => inner.Y,
                SizeMode.Fit => Math.Min(child.Wanted.Y, inner.Y),
                _ => child.Wanted.Y,
            };
            var size = child.Wanted with { Y = height };
            Put(child, x, Padding.Top + (inner.Y - size.Y) * Share(VerticalAlign), size);
            x += size.X + Gap;
        }
    }

    /// <summary>Sets the wanted size of each child for this much room, and returns the width that all of them use.</summary>
    /// <param name="fill">Whether children with <see cref="SizeMode.Fill"/> share the width that is left over.</param>
    private float FindWidths(float room, bool fill = false)
    {
        var (used, fillers, count) = (0f, 0, 0);
        RectTransform? widest = null;
        for (var i = 0; Next(ref i) is { } child; count++)
        {
            child.Wanted = fill && child.WidthMode == SizeMode.Fill ? Vector2.Zero : Layout.Measure(child, new(float.PositiveInfinity));
            used += child.Wanted.X + (count > 0 ? Gap : 0);
            if (child.WidthMode == SizeMode.Fill) fillers++;
            if (child.WidthMode == SizeMode.Fit && !(child.Wanted.X <= widest?.Wanted.X)) widest = child;
        }
        // If the children are too wide together, the widest one has to shrink: most likely a text, which can be set smaller or broken.
        if (used > room && widest is not null)
        {
            var before = widest.Wanted.X;
            widest.Wanted = Layout.Measure(widest, new(Math.Max(0, before - (used - room))));
            used += widest.Wanted.X - before;
        }
        if (!fill || fillers == 0) return used;
        var share = Math.Max(0, room - used) / fillers;
        for (var i = 0; Next(ref i) is { } child;)
            if (child.WidthMode == SizeMode.Fill) child.Wanted = new(share, Layout.Measure(child, new(share)).Y);
        return Math.Max(used, room);
    }
}

/// <summary>Children one below the other, from top to bottom.</summary>
public sealed class Column : LayoutGroup
{
    public override Vector2 Measure(float width)
    {
        var (widest, sum, room, count) = (0f, 0f, width - Padding.Width, 0);
        for (var i = 0; Next(ref i) is { } child; count++)
        {
            var size = Layout.Measure(child, new(room));
            sum += size.Y + (count > 0 ? Gap : 0);
            widest = Math.Max(widest, size.X);
        }
        return new(widest + Padding.Width, sum + Padding.Height);
    }

    protected internal override void Arrange()
    {
        var inner = Rect.Size - new Vector2(Padding.Width, Padding.Height);
        var (free, fillers, count) = (inner.Y, 0, 0);
        for (var i = 0; Next(ref i) is { } child; count++)
        {
            if (count > 0) free -= Gap;
            child.Wanted = Layout.Measure(child, new(inner.X));
            if (child.WidthMode == SizeMode.Fill) child.Wanted = child.Wanted with { X = inner.X };
            if (child.HeightMode == SizeMode.Fill) fillers++;
            else free -= child.Wanted.Y;
        }
        var share = Math.Max(0, free / Math.Max(1, fillers));
        var y = Padding.Top + (fillers > 0 ? 0 : free * Share(VerticalAlign));
        for (var i = 0; Next(ref i) is { } child;)
        {
            var size = child.HeightMode == SizeMode.Fill ? child.Wanted with { Y = share } : child.Wanted;
            Put(child, Padding.Left + (inner.X - size.X) * Share(Align), y, size);
            y += size.Y + Gap;
        }
    }
}

/// <summary>Children in rows of equal cells.</summary>
public sealed class Grid : LayoutGroup
{
    /// <summary>How many children stand side by side; 0 for as many as there is room for.</summary>
    [SceneField]
    public int Columns { get; set => Change(ref field, value); }

    /// <summary>The size of a cell; that of the first child when it isn't given.</summary>
    [SceneField]
    public Vector2 Cell { get; set => Change(ref field, value); }

    public override Vector2 Measure(float width)
    {
        var (count, cell, columns) = Plan(width);
        var rows = (count + columns - 1) / columns;
        return new(columns * (cell.X + Gap) - Gap + Padding.Width, Math.Max(0, rows * (cell.Y + Gap) - Gap) + Padding.Height);
    }

    protected internal override void Arrange()
    {
        var (count, cell, columns) = Plan(Rect.Size.X);
        var used = Math.Min(count, columns) * (cell.X + Gap) - Gap;
        var left = Padding.Left + (Rect.Size.X - Padding.Width - used) * Share(Align);
        var place = 0;
        for (var i = 0; Next(ref i) is { } child; place++)
            Put(child, left + place % columns * (cell.X + Gap), Padding.Top + place / columns * (cell.Y + Gap), cell);
    }

    private (int Count, Vector2 Cell, int Columns) Plan(float width)
    {
        var (count, cell) = (0, Cell);
        for (var i = 0; Next(ref i) is { } child; count++)
            if (count == 0 && cell == Vector2.Zero) cell = Layout.Measure(child, new(width));
        var fitting = (width - Padding.Width + Gap + 0.01f) / Math.Max(1, cell.X + Gap);
        var columns = Columns > 0 ? Columns : (int)Math.Clamp(fitting, 1, Math.Max(1, count));
        return (count, cell, columns);
    }
}
