using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>Turns what graphics show in their own space into triangles in the window.</summary>
public sealed class Painter(UiDrawList list)
{
    /// <summary>
    /// In objects above this scale, letters are drawn at double size. Objects that only hop or are hovered never grow this much.
    /// </summary>
    private const float MuchEnlarged = 1.55f;

    private Place _place;

    internal ref Place Now => ref _place;

    /// <summary>The material of the current graphic; null for the usual one.</summary>
    internal Material? Material { get; set; }

    /// <summary>
    /// Set by a <see cref="Repaint"/>: the material for all graphics while it paints its rim, and the tag of the objects to leave out.
    /// </summary>
    internal Material? ForcedMaterial { get; set; }
    internal string? SkippedTag { get; set; }

    /// <summary>Whether to paint a graphic now. Labels get no rim, because it would blot out their letters.</summary>
    internal bool Takes(Graphic graphic) => graphic.Object.Tag != SkippedTag && (ForcedMaterial is null || graphic is not Label);

    /// <summary>Pixels per canvas unit, without the scale of single objects.</summary>
    public float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>
    /// Pixels per canvas unit for letters, which are drawn at double size in objects that are much enlarged. There are only two sizes,
    /// because each takes room in the glyph atlas.
    /// </summary>
    public float GlyphPixelsPerUnit => _place.Matrix.M11 > PixelsPerUnit * MuchEnlarged ? PixelsPerUnit * 2 : PixelsPerUnit;

    /// <summary>Whether any of the area can be seen.</summary>
    public bool Shows(Rect area) => _place.Clip.Overlaps(_place.Around(area));

    /// <summary>
    /// Moves a glyph's position to a whole pixel, which keeps the glyph sharp. <paramref name="step"/> tells how far to the right of
    /// that pixel the glyph has to be drawn, in units of 1 / <paramref name="steps"/> pixel. In objects that are turned or scaled, the
    /// position doesn't change.
    /// </summary>
    public Vector2 Snap(Vector2 point, int steps, out int step)
    {
        step = 0;
        var matrix = _place.Matrix;
        if (MathF.Abs(matrix.M11 - PixelsPerUnit) + MathF.Abs(matrix.M22 - PixelsPerUnit) + MathF.Abs(matrix.M12) > 0.001f) return point;
        var pixel = _place.ToWindow(point);
        var x = (int)MathF.Round(pixel.X * steps);
        step = ((x % steps) + steps) % steps;
        return point + (new Vector2((x - step) / steps, MathF.Round(pixel.Y)) - pixel) / PixelsPerUnit;
    }

    /// <summary>The colour with the opacity of the groups above, ready for <see cref="Quad"/>.</summary>
    public uint Pack(Color color) => (color with { A = color.A * _place.Alpha }).Premultiplied();

    public void Use(Texture? texture) => list.Use(texture, Material, _place.Clip);

    /// <summary>
    /// Fills an area with a piece of the texture in use. The area's lower left corner shows the point <paramref name="textureMin"/>.
    /// </summary>
    public void Quad(Rect area, Vector2 textureMin, Vector2 textureMax, uint color) => Quad(area, textureMin, textureMax, color, color);

    public void Quad(Rect area, Vector2 textureMin, Vector2 textureMax, uint lower, uint upper) => list.Quad(
        Corner(area.Min.X, area.Min.Y, textureMin.X, textureMin.Y, lower),
        Corner(area.Min.X, area.Max.Y, textureMin.X, textureMax.Y, upper),
        Corner(area.Max.X, area.Max.Y, textureMax.X, textureMax.Y, upper),
        Corner(area.Max.X, area.Min.Y, textureMax.X, textureMin.Y, lower));

    public void Quad((Vector2 Point, Vector2 Texture) a, (Vector2 Point, Vector2 Texture) b, (Vector2 Point, Vector2 Texture) c,
        (Vector2 Point, Vector2 Texture) d, uint color) => list.Quad(
            Corner(a.Point.X, a.Point.Y, a.Texture.X, a.Texture.Y, color), Corner(b.Point.X, b.Point.Y, b.Texture.X, b.Texture.Y, color),
            Corner(c.Point.X, c.Point.Y, c.Texture.X, c.Texture.Y, color), Corner(d.Point.X, d.Point.Y, d.Texture.X, d.Texture.Y, color));

    private UiVertex Corner(float x, float y, float u, float v, uint color) =>
        new(_place.ToWindow(new(x, y)), new(u, v), color);
}
