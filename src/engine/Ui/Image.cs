using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>From which side a picture appears as its <see cref="Image.Fill"/> grows.</summary>
public enum FillKind
{
    None,
    LeftToRight,
    RightToLeft,
    BottomToTop,
    /// <summary>Like the hand of a clock, from the top on.</summary>
    Clockwise,
}

/// <summary>Shows a sprite, stretched between its borders if it has any, or a plain rectangle.</summary>
public sealed class Image : Graphic, IContent
{
    [SceneField]
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            InvalidateSize();
        }
    }

    /// <summary>
    /// The colour at the lower edge. If given, the image fades from <see cref="Graphic.Color"/> at the upper edge to this one.
    /// </summary>
    [SceneField]
    public Color? LowerColor { get; set; }

    /// <summary>Whether a sprite without borders keeps its proportions.</summary>
    [SceneField]
    public bool KeepsAspect { get; set; } = true;

    /// <summary>Where a sprite that keeps its proportions stands when the rectangle is higher.</summary>
    [SceneField]
    public VerticalAlign SpriteAlign { get; set; } = VerticalAlign.Middle;

    /// <summary>Whether the sprite is repeated from left to right, each time as high as the rectangle.</summary>
    [SceneField]
    public bool Tiled { get; set; }

    /// <summary>Whether left and right are swapped. Sprites with borders are never mirrored.</summary>
    [SceneField]
    public bool Mirrored { get; set; }

    [SceneField]
    public FillKind FillKind { get; set; }

    /// <summary>The part that is shown, from 0 to 1.</summary>
    [SceneField]
    public float Fill { get; set; } = 1;

    Vector2 IContent.Measure(float width)
    {
        if (Sprite is null) return Vector2.Zero;
        return Sprite.Size - new Vector2(Sprite.Margin.Width, Sprite.Margin.Height);
    }

    protected internal override void Paint(Painter painter)
    {
        var fill = FillKind == FillKind.None ? 1 : Math.Clamp(Fill, 0, 1);
        if (fill == 0) return;
        var area = Rect.Rect;
        painter.Use(Sprite?.Texture);
        var (upper, lower) = (painter.Pack(Color), painter.Pack(LowerColor ?? Color));
        if (Sprite is null)
        {
            painter.Quad(Cut(area, fill), Vector2.Zero, Vector2.Zero, lower, upper);
            return;
        }
        if (Sprite.IsSliced)
        {
            PaintSliced(painter, Sprite, Cut(area, fill), lower, upper);
            return;
        }
        if (Tiled)
        {
            PaintTiles(painter, Sprite, area, upper);
            return;
        }
        if (KeepsAspect)
        {
            var size = Sprite.Size * Math.Min(area.Width / Sprite.Size.X, area.Height / Sprite.Size.Y);
            var corner = area.Min + (area.Size - size) * new Vector2(0.5f, 1 - Align.Share(SpriteAlign));
            area = new(corner, corner + size);
        }
        if (FillKind == FillKind.Clockwise && fill < 1) PaintClock(painter, Sprite, area, fill, upper);
        else PaintWhole(painter, Sprite, area, Cut(area, fill), lower, upper);
    }

    private Rect Cut(Rect area, float fill) => FillKind switch
    {
        FillKind.LeftToRight => area with { Max = new(area.Min.X + area.Width * fill, area.Max.Y) },
        FillKind.RightToLeft => area with { Min = new(area.Max.X - area.Width * fill, area.Min.Y) },
        FillKind.BottomToTop => area with { Max = new(area.Max.X, area.Min.Y + area.Height * fill) },
        _ => area,
    };

    private void PaintWhole(Painter painter, Sprite sprite, Rect area, Rect seen, uint lower, uint upper)
    {
        var from = sprite.TexturePoint((seen.Min - area.Min) / area.Size * sprite.Size);
        var to = sprite.TexturePoint((seen.Max - area.Min) / area.Size * sprite.Size);
        if (Mirrored) (from.X, to.X) = (to.X, from.X);
        painter.Quad(seen, from, to, lower, upper);
    }

    private void PaintTiles(Painter painter, Sprite sprite, Rect area, uint color)
    {
        var width = sprite.Size.X * area.Height / sprite.Size.Y;
        for (var x = area.Min.X; x < area.Max.X; x += width)
        {
            var tile = new Rect(x, area.Min.Y, width, area.Height);
            PaintWhole(painter, sprite, tile, tile.Intersect(area), color, color);
        }
    }

    private static void PaintSliced(Painter painter, Sprite sprite, Rect area, uint lower, uint upper)
    {
        var (slice, margin) = (sprite.Slice, sprite.Margin);
        // In small rectangles the borders shrink. The sprite's middle may be shaded, so at least half of it has to be shown.
        var least = (sprite.Size + new Vector2(slice.Width, slice.Height)) / 2 - new Vector2(margin.Width, margin.Height);
        var scale = Math.Min(1, Math.Min(area.Width / least.X, area.Height / least.Y));
        area = new(area.Min - new Vector2(margin.Left, margin.Bottom) * scale, area.Max + new Vector2(margin.Right, margin.Top) * scale);
        Span<Strip> columns = stackalloc Strip[3], rows = stackalloc Strip[3];
        Cut(columns, area.Min.X, area.Max.X, slice.Left, slice.Right, sprite.Size.X, scale);
        Cut(rows, area.Min.Y, area.Max.Y, slice.Bottom, slice.Top, sprite.Size.Y, scale);
        foreach (var row in rows)
        {
            var (from, to) = (lower, upper);
            if (lower != upper) (from, to) = (Blend(lower, upper, (row.From - area.Min.Y) / area.Height),
                Blend(lower, upper, (row.To - area.Min.Y) / area.Height));
            foreach (var column in columns)
                if (column.To > column.From && row.To > row.From)
                    painter.Quad(new(new Vector2(column.From, row.From), new(column.To, row.To)),
                        sprite.TexturePoint(new(column.SpriteFrom, row.SpriteFrom)),
                        sprite.TexturePoint(new(column.SpriteTo, row.SpriteTo)), from, to);
        }
    }

    /// <summary>A column or row of a sliced sprite: where it is drawn, and what of the sprite it shows.</summary>
    private readonly record struct Strip(float From, float To, float SpriteFrom, float SpriteTo);

    private static void Cut(Span<Strip> strips, float min, float max, float first, float last, float length, float scale)
    {
        var (from, to) = (min + first * scale, max - last * scale);
        // The sprite's middle is stretched to fill a longer space. In a shorter space it is cropped, because shrinking would blur it.
        var center = (first + length - last) / 2;
        var half = Math.Min(length - first - last, (to - from) / scale) / 2;
        strips[0] = new(min, from, 0, first);
        strips[1] = new(from, to, center - half, center + half);
        strips[2] = new(to, max, length - last, length);
    }

    private static uint Blend(uint a, uint b, float t)
    {
        var result = 0u;
        for (var shift = 0; shift < 32; shift += 8)
        {
            float from = a >> shift & 255, to = b >> shift & 255;
            result |= (uint)(from + (to - from) * t + 0.5f) << shift;
        }
        return result;
    }

    /// <summary>
    /// Paints the part that a clock's hand has passed over since 12 o'clock, as triangles that meet in the middle of the area.
    /// </summary>
    private static void PaintClock(Painter painter, Sprite sprite, Rect area, float fill, uint color)
    {
        ReadOnlySpan<float> corners = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];
        for (var i = 1; i < corners.Length && corners[i - 1] < fill; i++)
        {
            var from = Rim(corners[i - 1]);
            var to = Rim(Math.Min(corners[i], fill));
            painter.Quad(Point(new(0.5f)), Point(from), Point(to), Point(to), color);
        }

        (Vector2, Vector2) Point(Vector2 part) => (area.Min + part * area.Size, sprite.TexturePoint(part * sprite.Size));
    }

    /// <summary>
    /// Returns the point where a clock's hand meets the edge of the square from (0, 0) to (1, 1).
    /// <paramref name="turn"/> is the part of a full turn, clockwise from the top.
    /// </summary>
    private static Vector2 Rim(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var hand = new Vector2(sin, cos);
        return new Vector2(0.5f) + hand * 0.5f / Math.Max(Math.Abs(sin), Math.Abs(cos));
    }
}

/// <summary>Shows a texture as it is, stretched over the rectangle.</summary>
public sealed class RawImage : Graphic
{
    [SceneField]
    public Texture? Texture { get; set; }

    protected internal override void Paint(Painter painter)
    {
        painter.Use(Texture);
        var color = painter.Pack(Color);
        painter.Quad(Rect.Rect, new(0, 1), new(1, 0), color);
    }
}
