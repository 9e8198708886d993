using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui.Text;

/// <summary>
/// One glyph as a picture: its pixels, counted from its place on the base line with y upwards, and its area in the texture.
/// </summary>
public sealed record Glyph(Texture? Texture, Rect Pixels, Vector2 TextureMin, Vector2 TextureMax);

/// <summary>
/// Draws glyphs when they are first needed, in just the size they are shown in, and keeps them side by side in a few textures.
/// </summary>
public sealed class GlyphAtlas
{
    /// <summary>Sizes, outlines and positions are rounded to a quarter of a pixel.</summary>
    public const int Steps = 4;

    private const int PageSize = 1024;
    private const int MostPages = 6;
    private const int Gap = 1;

    private readonly Dictionary<Key, Glyph> _glyphs = [];
    private readonly List<Texture> _pages = [];
    private int _page = -1, _x, _y, _rowHeight;

    private readonly record struct Key(Font Font, int Glyph, int Size, int Outline, int Shift);

    /// <param name="size">The font size in pixels.</param>
    /// <param name="outline">How far the glyph is thickened on every side, in pixels.</param>
    /// <param name="shift">How far the glyph is drawn to the right of a whole pixel, in quarters of a pixel.</param>
    public Glyph Get(Font font, int glyph, float size, float outline = 0, int shift = 0)
    {
        var key = new Key(font, glyph, (int)MathF.Round(size * Steps), (int)MathF.Round(outline * Steps), shift);
        return _glyphs.TryGetValue(key, out var found) ? found : _glyphs[key] = Draw(key);
    }

    /// <summary>
    /// Starts again with an empty atlas when text in very many sizes has filled it. Glyphs that were fetched before are invalid then.
    /// </summary>
    internal void TidyUp()
    {
        if (_page < MostPages) return;
        _glyphs.Clear();
        _page = -1;
    }

    private Glyph Draw(Key key)
    {
        var coverage = key.Font.Rasterise(key.Glyph, (float)key.Size / Steps,
            (float)key.Shift / Steps, out var x, out var y, out var width, out var height);
        if (coverage.Length == 0) return new(null, default, default, default);
        if (key.Outline > 0) coverage = Thicken(coverage, (float)key.Outline / Steps, ref x, ref y, ref width, ref height);

        var (page, left, top) = Place(width, height);
        for (var row = 0; row < height; row++)
        {
            var target = page.Pixels.AsSpan(((top + row) * page.Width + left) * 4, width * 4);
            for (var column = 0; column < width; column++)
                target.Slice(column * 4, 4).Fill(coverage[row * width + column]);
        }
        page.Changed(new(left, top, width, height));
        return new(page, new(x, -(y + height), width, height),
            new Vector2(left, top + height) / PageSize, new Vector2(left + width, top) / PageSize);
    }

    private (Texture Page, int X, int Y) Place(int width, int height)
    {
        if (_x + width > PageSize) (_x, _y, _rowHeight) = (0, _y + _rowHeight + Gap, 0);
        if (_page < 0 || _y + height > PageSize)
        {
            (_x, _y, _rowHeight) = (0, 0, 0);
            if (++_page == _pages.Count) _pages.Add(new($"glyphs {_page}", PageSize, PageSize, new byte[PageSize * PageSize * 4]));
            else Wipe(_pages[_page]);
        }
        var place = (_pages[_page], _x, _y);
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }

    // Clears a page before it is used again. Otherwise, old glyphs would show in the gaps between the new ones.
    private static void Wipe(Texture page)
    {
        Array.Clear(page.Pixels);
        page.Changed(new(0, 0, PageSize, PageSize));
    }

    /// <summary>
    /// Thickens a glyph: each pixel takes the strongest value within the radius. Pixels on the rim of this
    /// circle count in part, which keeps the edge smooth.
    /// </summary>
    private static byte[] Thicken(byte[] source, float radius, ref int x, ref int y, ref int width, ref int height)
    {
        var reach = (int)MathF.Ceiling(radius);
        var (oldWidth, oldHeight) = (width, height);
        x -= reach;
        y -= reach;
        width += 2 * reach;
        height += 2 * reach;
        var result = new byte[width * height];
        for (var dy = -reach; dy <= reach; dy++)
            for (var dx = -reach; dx <= reach; dx++)
            {
                var weight = Math.Clamp(radius + 1 - MathF.Sqrt(dx * dx + dy * dy), 0, 1);
                if (weight == 0) continue;
                for (var row = 0; row < oldHeight; row++)
                {
                    var from = source.AsSpan(row * oldWidth, oldWidth);
                    var to = result.AsSpan((row + dy + reach) * width + dx + reach, oldWidth);
                    for (var column = 0; column < oldWidth; column++)
                        to[column] = Math.Max(to[column], (byte)(from[column] * weight));
                }
            }
        return result;
    }
}
