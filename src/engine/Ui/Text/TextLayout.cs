using System.Numerics;
using System.Runtime.InteropServices;

namespace Moxa.Engine.Ui.Text;

/// <summary>
/// A text broken into lines. All lengths are multiples of the font size, so the layout stays
/// the same when font size and width grow together.
/// </summary>
public sealed class TextLayout
{
    /// <summary>The height of a sprite, and how far it reaches below the base line, as multiples of the font size.</summary>
    private const float SpriteHeight = 1.25f, SpriteDrop = 0.27f;

    private readonly List<Item> _items = [];
    private readonly List<Line> _lines = [];

    /// <summary>A symbol with its place in the line: <paramref name="X"/> is the distance from the line's start.</summary>
    public readonly record struct Item(int Symbol, Font Font, int Glyph, float X, float Width);

    /// <summary>The items from <paramref name="First"/> up to, but without, <paramref name="End"/>.</summary>
    public readonly record struct Line(int First, int End, float Width);

    public ReadOnlySpan<Item> Items => CollectionsMarshal.AsSpan(_items);
    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(_lines);
    public float LineHeight { get; private set; }
    public float Width { get; private set; }
    public float Height => _lines.Count * LineHeight;

    /// <summary>Whether a word was longer than its line, and goes on in the next one.</summary>
    public bool BreaksWord { get; private set; }

    /// <summary>The distance from the top of the text to the base line of the first line.</summary>
    public float FirstBase { get; private set; }

    /// <param name="lineHeight">The distance between lines; 0 for the font's own.</param>
    /// <param name="width">The width at which lines are broken; infinite for never.</param>
    public void Arrange(List<Symbol> symbols, Font font, float lineHeight, float width)
    {
        LineHeight = lineHeight > 0 ? lineHeight : font.LineHeight;
        FirstBase = (LineHeight - font.Ascent - font.Descent) / 2 + font.Ascent;
        Break(symbols, font, width);

        // No word stays alone on the last line, if narrower lines can avoid that without adding a line.
        var (count, widest) = (_lines.Count, float.PositiveInfinity);
        while (count > 1 && _lines.Count == count && !BreaksWord && Width < widest && EndsInOneWord(symbols))
        {
            widest = Width;
            Break(symbols, font, widest * 0.999f);
        }
        if (_lines.Count > count || BreaksWord) Break(symbols, font, width);
    }

    private void Break(List<Symbol> symbols, Font font, float width)
    {
        _items.Clear();
        _lines.Clear();
        (Width, BreaksWord) = (0, false);

        var first = 0;              // the item with which the line begins
        var pen = 0f;               // the length of the line so far
        var breakAt = -1;           // the item after the last gap, which begins the next line if this one gets too long
        var breakWidth = 0f;        // the length of the line up to its last gap
        for (var i = 0; i < symbols.Count; i++)
        {
            var symbol = symbols[i];
            if (symbol.Character == '\n')
            {
                EndLine(ref first, _items.Count, pen);
                (pen, breakAt) = (0, -1);
                continue;
            }
            var item = Measure(symbol, i, font);
            if (_items.Count > first && _items[^1] is var left && left.Font == item.Font && left.Glyph > 0 && item.Glyph > 0)
                pen += item.Font.Kerning(left.Glyph, item.Glyph);
            var isSpace = symbol.Character == ' ';
            if (!isSpace && pen + item.Width > width && _items.Count > first)
            {
                // A word longer than the line is broken where the line ends.
                if (breakAt < 0) (breakAt, breakWidth, BreaksWord) = (_items.Count, pen, true);
                var start = breakAt < _items.Count ? _items[breakAt].X : pen;
                EndLine(ref first, breakAt, breakWidth);
                for (var moved = breakAt; moved < _items.Count; moved++) _items[moved] = _items[moved] with { X = _items[moved].X - start };
                (pen, breakAt) = (pen - start, -1);
            }
            if (isSpace && breakAt != _items.Count) breakWidth = pen;
            _items.Add(item with { X = pen });
            pen += item.Width;
            if (isSpace) breakAt = _items.Count;
            else if (symbol.Character is '-' or '–' or '—' or '\u200B') (breakAt, breakWidth) = (_items.Count, pen);
        }
        EndLine(ref first, _items.Count, pen);
    }

    private bool EndsInOneWord(List<Symbol> symbols)
    {
        for (var i = _lines[^1].First; i < _items.Count; i++)
            if (symbols[_items[i].Symbol].Character == ' ') return false;
        return true;
    }

    private static Item Measure(Symbol symbol, int index, Font font)
    {
        if (symbol.Sprite is { } sprite)
            return new(index, font, -1, 0, sprite.Size.X / sprite.Size.Y * SpriteHeight);
        if (!font.Has(symbol.Character) && font.Fallback is { } other && other.Has(symbol.Character)) font = other;
        var glyph = font.GlyphOf(symbol.Character);
        return new(index, font, glyph, 0, font.Advance(glyph));
    }

    private void EndLine(ref int first, int end, float width)
    {
        _lines.Add(new(first, end, width));
        Width = Math.Max(Width, width);
        first = end;
    }

    /// <summary>The lower left and the upper right corner of a sprite, relative to its place on the base line.</summary>
    internal static (Vector2 Min, Vector2 Max) SpriteArea(Item item) => (new(0, -SpriteDrop), new(item.Width, SpriteHeight - SpriteDrop));
}
