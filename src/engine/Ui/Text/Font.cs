using static StbTrueTypeSharp.StbTrueType;

namespace Moxa.Engine.Ui.Text;

/// <summary>A typeface. Lengths are multiples of the font size, so they hold at every size.</summary>
public sealed unsafe class Font
{
    private readonly stbtt_fontinfo _info;
    private readonly float _unit;
    private readonly Dictionary<int, int> _glyphs = [];

    public Font(string name, byte[] file)
    {
        Name = name;
        _info = CreateFont(file, 0) ?? throw new InvalidDataException($"{name} is no TrueType font.");
        _unit = stbtt_ScaleForMappingEmToPixels(_info, 1);
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(_info, &ascent, &descent, &gap);
        (Ascent, Descent, LineHeight) = (ascent * _unit, -descent * _unit, (ascent - descent + gap) * _unit);
    }

    public string Name { get; }
    /// <summary>How far letters reach above their base line.</summary>
    public float Ascent { get; }
    /// <summary>How far letters reach below their base line.</summary>
    public float Descent { get; }
    public float LineHeight { get; }

    /// <summary>The font for characters that this one lacks.</summary>
    public Font? Fallback { get; set; }

    public bool Has(int character) => GlyphOf(character) != 0;

    /// <summary>The number of the character's picture in this font; 0 when it has none.</summary>
    public int GlyphOf(int character)
    {
        if (!_glyphs.TryGetValue(character, out var glyph))
            _glyphs[character] = glyph = stbtt_FindGlyphIndex(_info, character);
        return glyph;
    }

    public float Advance(int glyph)
    {
        int advance, bearing;
        stbtt_GetGlyphHMetrics(_info, glyph, &advance, &bearing);
        return advance * _unit;
    }

    /// <summary>
    /// How much the distance between these neighbours differs from the first one's advance; negative if they stand closer.
    /// </summary>
    public float Kerning(int left, int right) => stbtt_GetGlyphKernAdvance(_info, left, right) * _unit;

    /// <summary>
    /// Draws a glyph at a size in pixels, moved to the right by a part of a pixel. The area is relative to the base line's start, y
    /// downwards; coverage runs from 0 to 255.
    /// </summary>
    internal byte[] Rasterise(int glyph, float size, float shift, out int x, out int y, out int width, out int height)
    {
        int left, top, right, bottom;
        var scale = size * _unit;
        stbtt_GetGlyphBitmapBoxSubpixel(_info, glyph, scale, scale, shift, 0, &left, &top, &right, &bottom);
        (x, y, width, height) = (left, top, right - left, bottom - top);
        var pixels = new byte[width * height];
        fixed (byte* target = pixels)
            if (pixels.Length > 0) stbtt_MakeGlyphBitmapSubpixel(_info, target, width, height, width, scale, scale, shift, 0, glyph);
        return pixels;
    }
}
