using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui.Text;
using static Moxa.Engine.Ui.Align;

namespace Moxa.Engine.Ui;

/// <summary>Shows text, with the tags of <see cref="RichText"/>.</summary>
public sealed class Label : Graphic, IContent
{
    /// <summary>
    /// Without a <see cref="MinFontSize"/>, <see cref="AutoSize"/> shrinks text at most to this part of its font size.
    /// </summary>
    private const float UsualShrink = 0.8f;

    private readonly List<Symbol> _symbols = [];
    private readonly TextLayout _layout = new();
    private string? _read;                          // The text from which the symbols were read.
    private (Font, float, float) _arranged;         // The font, line height and line length of the layout.
    private (Vector2 Area, float Size)? _fitted;

    public Label() => TakesHits = false;

    [SceneField]
    public string Text { get; set => Change(ref field, value); } = "";
    [SceneField]
    public Font? Font { get; set => Change(ref field, value); }
    [SceneField]
    public float FontSize { get; set => Change(ref field, value); } = 24;

    /// <summary>The distance between lines, as a multiple of the font size; 0 for the font's own.</summary>
    [SceneField]
    public float LineHeight { get; set => Change(ref field, value); }

    /// <summary>Whether lines are broken where the rectangle ends.</summary>
    [SceneField]
    public bool Wraps { get; set => Change(ref field, value); }

    /// <summary>Whether text that doesn't fit the rectangle is set smaller, down to <see cref="MinFontSize"/>.</summary>
    [SceneField]
    public bool AutoSize { get; set => Change(ref field, value); }
    [SceneField]
    public float MinFontSize { get; set => Change(ref field, value); }

    /// <summary>If false, tags are shown as plain text, as is right for everything that a player has written.</summary>
    [SceneField]
    public bool ReadsTags { get; set { field = value; _read = null; } } = true;

    [SceneField]
    public HorizontalAlign Align { get; set; }
    [SceneField]
    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;

    /// <summary>The width of the outline around the letters, in canvas units.</summary>
    [SceneField]
    public float Outline { get; set; }

    /// <summary>The offset of a second copy beneath the text, which looks like its shadow; zero for none.</summary>
    [SceneField]
    public Vector2 Underlay { get; set; }

    /// <summary>The colour of outline and underlay.</summary>
    [SceneField]
    public Color UnderlayColor { get; set; } = Color.Black;

    /// <summary>
    /// How many characters and sprites are shown, counted from the first. Raise the number to show a text letter by letter.
    /// </summary>
    public int VisibleCharacters { get; set; } = int.MaxValue;

    /// <summary>How many characters and sprites the text has, without its tags.</summary>
    public int CharacterCount
    {
        get
        {
            Read();
            return _symbols.Count;
        }
    }

    /// <summary>The length of the text in one line.</summary>
    public float PreferredWidth => Arrange(FontSize, float.PositiveInfinity).Width * FontSize;

    /// <summary>
    /// The font size in which the text is shown. With <see cref="AutoSize"/>, it may be smaller than <see cref="FontSize"/>.
    /// </summary>
    public float ShownSize
    {
        get
        {
            if (!AutoSize) return FontSize;
            if (_fitted?.Area != Rect.Size) _fitted = (Rect.Size, FindSize(Rect.Size));
            return _fitted.Value.Size;
        }
    }

    /// <summary>The size of the text as it is shown, which is more than the rectangle's if the text doesn't fit.</summary>
    public Vector2 TextSize
    {
        get
        {
            var size = ShownSize;
            var layout = Arrange(size, Wraps ? Rect.Size.X : float.PositiveInfinity);
            return new Vector2(layout.Width, layout.Height) * size;
        }
    }

    /// <summary>How many lines the text is shown in.</summary>
    public int LineCount => Arrange(ShownSize, Wraps ? Rect.Size.X : float.PositiveInfinity).Lines.Length;

    private float SmallestSize => MinFontSize > 0 ? MinFontSize : FontSize * UsualShrink;

    /// <summary>The x of the caret before a character, in the object's own space. The text has to stand in one line.</summary>
    public float CaretX(int character)
    {
        var layout = Arrange(ShownSize, float.PositiveInfinity);
        var symbol = _symbols.Count;
        for (int i = 0, length = 0; i < _symbols.Count; length += _symbols[i++].Character > char.MaxValue ? 2 : 1)
            if (length >= character) { symbol = i; break; }
        var x = symbol < layout.Items.Length ? layout.Items[symbol].X : layout.Width;
        return Rect.Rect.Min.X + (Rect.Size.X - layout.Width * ShownSize) * Share(Align) + x * ShownSize;
    }

    Vector2 IContent.Measure(float width)
    {
        var natural = Arrange(FontSize, float.PositiveInfinity);
        // Text that fits into one line at a smaller size stays in one line.
        if (!Wraps || natural.Width * (AutoSize ? SmallestSize : FontSize) <= width)
            return new Vector2(natural.Width, natural.Height) * FontSize;
        var wrapped = Arrange(FontSize, width);
        // AutoSize may choose a smaller font size, at which the lines break elsewhere. So ask for the whole width.
        return new(AutoSize ? width : wrapped.Width * FontSize, wrapped.Height * FontSize);
    }

    protected internal override void Paint(Painter painter)
    {
        var area = Rect.Rect;
        var size = ShownSize;
        var layout = Arrange(size, Wraps ? area.Width : float.PositiveInfinity);
        var top = area.Max.Y - (area.Height - layout.Height * size) * Share(VerticalAlign);

        if (Underlay != Vector2.Zero) Paint(painter, layout, area, top, size, Underlay, Outline, UnderlayColor, plain: true);
        if (Outline > 0) Paint(painter, layout, area, top, size, Vector2.Zero, Outline, UnderlayColor, plain: true);
        Paint(painter, layout, area, top, size, Vector2.Zero, 0, Color, plain: false);
    }

    private void Paint(Painter painter, TextLayout layout, Rect area, float top,
        float size, Vector2 shift, float outline, Color color, bool plain)
    {
        var glyphs = World.Canvases.Glyphs;
        var unit = painter.GlyphPixelsPerUnit;
        var packed = painter.Pack(color);
        var side = Share(Align);
        var baseLine = top - layout.FirstBase * size;
        foreach (var line in layout.Lines)
        {
            var start = area.Min.X + (area.Width - line.Width * size) * side;
            if (painter.Shows(new(start - size, baseLine - size, line.Width * size + 2 * size, 2 * size)))
                foreach (var item in layout.Items[line.First..line.End])
                {
                    if (item.Symbol >= VisibleCharacters) return;
                    var pen = new Vector2(start + item.X * size, baseLine) + shift;
                    var symbol = _symbols[item.Symbol];
                    if (symbol.Sprite is { } sprite)
                    {
                        if (plain) continue;
                        var (min, max) = TextLayout.SpriteArea(item);
                        painter.Use(sprite.Texture);
                        painter.Quad(new(pen + min * size, pen + max * size),
                            sprite.TexturePoint(Vector2.Zero), sprite.TexturePoint(sprite.Size),
                            painter.Pack(Color.White.WithAlpha(color.A)));
                        continue;
                    }
                    pen = painter.Snap(pen, GlyphAtlas.Steps, out var step);
                    var glyph = glyphs.Get(item.Font, item.Glyph, size * unit, outline * unit, step);
                    if (glyph.Texture is null) continue;
                    painter.Use(glyph.Texture);
                    painter.Quad(new(pen + glyph.Pixels.Min / unit, pen + glyph.Pixels.Max / unit), glyph.TextureMin, glyph.TextureMax,
                        plain || symbol.Color is not { } own ? packed : painter.Pack(own * Color.White.WithAlpha(color.A)));
                }
            baseLine -= layout.LineHeight * size;
        }
    }

    private float FindSize(Vector2 area)
    {
        var smallest = SmallestSize;
        var oneLine = FontSize * area.X / PreferredWidth;
        if (oneLine >= smallest || !Wraps) return Math.Clamp(oneLine, smallest, FontSize);
        // Text that is too long for one line is broken, and then set as large as the height and the longest word allow.
        var size = FontSize;
        while (size > smallest && !Fits(size)) size--;
        return Math.Max(size, smallest);

        bool Fits(float size) => Arrange(size, area.X) is { BreaksWord: false } layout && layout.Height * size <= area.Y;
    }

    private void Read()
    {
        if (_read == Text) return;
        RichText.Read(Text, ReadsTags ? World.Canvases.Theme : null, _symbols);
        _read = Text;
        _arranged = default;
    }

    private TextLayout Arrange(float size, float width)
    {
        Read();
        var font = Font ?? World.Canvases.Theme.DefaultFont;
        // A little room keeps text that was measured to fit from being broken by a rounding error.
        var wanted = (font, LineHeight, (width + 0.01f) / size);
        if (wanted != _arranged)
        {
            _layout.Arrange(_symbols, font, LineHeight, wanted.Item3);
            _arranged = wanted;
        }
        return _layout;
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _fitted = null;
        InvalidateSize();
    }
}
