/*
 * Loads the look of the screens in the constructor and then answers lookups by name. The sprites
 * are read first, then the theme's elements from top to bottom, which fill the other dictionaries.
 * An element can therefore build only on those above it: a colour on a colour, a font on its
 * fallback, a style on its base. Lookups that must succeed throw a FormatException with a spelling
 * hint, while FindSprite and TryColor, which rich text uses for its tags, leave a missing name to
 * the caller.
 */
using System.Numerics;
using System.Xml.Linq;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Storage;
using Moxa.Engine.Ui.Text;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>How the screens look: named colours, fonts, sprites and styles, from theme.xml and sprites.xml.</summary>
public sealed class Theme : ITextTheme
{
    private readonly Resources _resources;
    /// <summary>
    /// Names of colours and sprites ignore case; those of fonts and styles don't.
    /// </summary>
    private readonly Dictionary<string, Color> _colors = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Font> _fonts = [];
    private readonly Dictionary<string, Sprite> _sprites = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, IReadOnlyDictionary<string, string>> _styles = [];

    public Theme(Resources resources)
    {
        // ReadSprites loads its picture through this field, so it must be set first.
        _resources = resources;
        ReadSprites(SceneFile.Content("ui/sprites"));
        var file = SceneFile.Content("ui/theme");
        // A name that isn't known yet throws a FormatException in Read, which is turned into a
        // file error for the element that caused it.
        foreach (var element in file.Root.Elements())
            try { Read(file, element); }
            catch (FormatException e) { throw file.Error(element, e.Message); }
        DefaultFont = _fonts.Values.FirstOrDefault() ?? throw file.Error(file.Root, "A theme needs a font.");
    }

    /// <summary>The first font of the theme.</summary>
    public Font DefaultFont { get; }

    /// <summary>A colour by its name in the theme or as #RRGGBB. An opacity may follow: "ink 0.5".</summary>
    public Color Color(string text)
    {
        // "ink 0.5" splits into the name "ink" and the opacity 0.5. Color.TryParse goes first, so
        // a theme colour whose name it accepts isn't reached here.
        var parts = text.Split(' ');
        if (!Drawing.Color.TryParse(parts[0], out var color) && !_colors.TryGetValue(parts[0], out color))
            throw new FormatException($"There is no colour '{text}'.{Spelling.DidYouMean(text, _colors.Keys)}");
        return parts.Length > 1 ? color.WithAlpha(ValueReader.Number(parts[1])) : color;
    }

    public Font Font(string name) => _fonts.GetValueOrDefault(name)
        ?? throw new FormatException($"There is no font '{name}'.{Spelling.DidYouMean(name, _fonts.Keys)}");

    public Sprite Sprite(string name) => FindSprite(name)
        ?? throw new FormatException($"There is no sprite '{name}'.{Spelling.DidYouMean(name, _sprites.Keys)}");

    /// <summary>
    /// The theme's sprite of that name, or else the picture file of that name in content/ui/pictures or content/textures. Null if there is
    /// neither.
    /// </summary>
    public Sprite? FindSprite(ReadOnlySpan<char> name) =>
        _sprites.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var sprite) ? sprite
            : _resources.Load<Sprite>($"ui/pictures/{name}") ?? _resources.Load<Sprite>($"textures/{name}");

    /// <summary>
    /// The whole name is the key: unlike in Color, no opacity is split off.
    /// </summary>
    public bool TryColor(ReadOnlySpan<char> name, out Color color) =>
        _colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out color);

    /// <summary>The attributes of a style. "btn.green" has those of "btn" too, unless it gives its own.</summary>
    public IReadOnlyDictionary<string, string> Style(string name) => _styles.GetValueOrDefault(name)
        ?? throw new FormatException($"There is no style '{name}'.{Spelling.DidYouMean(name, _styles.Keys)}");

    private void Read(SceneFile file, XElement element)
    {
        var name = file.Require(element, "name");
        switch (element.Name.LocalName)
        {
            case "color":
                // A later colour of the same name replaces this one, but colours already derived
                // from it keep their value.
                _colors[name] = Color(file.Require(element, "value"));
                break;
            case "font":
                _fonts[name] = new(name, File.ReadAllBytes(Path.Combine(ContentFolder.Path, "fonts", file.Require(element, "file"))));
                if (element.Attribute("fallback") is { } fallback) _fonts[name].Fallback = Font(fallback.Value);
                break;
            case "style":
                var style = new Dictionary<string, string>();
                // "btn.green.big" copies from "btn.green", which already holds what it took from
                // "btn". The element's own attributes are written afterwards and so replace the
                // copied ones.
                if (name.LastIndexOf('.') is > 0 and var dot) foreach (var (key, value) in Style(name[..dot])) style[key] = value;
                foreach (var attribute in element.Attributes())
                    if (attribute.Name != "name") style[attribute.Name.LocalName] = attribute.Value;
                _styles[name] = style;
                break;
            default:
                throw file.Error(element, $"A theme has no <{element.Name}>, only color, font and style.");
        }
    }

    private void ReadSprites(SceneFile file)
    {
        var picture = file.Require(file.Root, "picture");
        var scale = ValueReader.Number(file.Require(file.Root, "scale"));
        // The sprites below are all areas of this one texture, so loading stops here without it.
        var texture = _resources.Load<Sprite>($"ui/{picture}")?.Texture
            ?? throw file.Error(file.Root, $"There is no picture '{picture}' beside this file.");
        foreach (var element in file.Root.Elements())
        {
            if (ValueReader.Numbers(file.Require(element, "at"), 4, 4) is not [var x, var y, var width, var height]) continue;
            var name = file.Require(element, "name");
            var own = element.Attribute("scale") is { } other ? ValueReader.Number(other.Value) : scale;
            // The area is cut to whole pixels, while the size is the pixels divided by the scale:
            // 64 by 32 pixels at a scale of 2 give a sprite of 32 by 16.
            _sprites[name] = new(name, texture, new((int)x, (int)y, (int)width, (int)height), new Vector2(width, height) / own)
            {
                Slice = Edges(element, "slice"),
                Margin = Edges(element, "margin"),
            };
        }
    }

    private static Edges Edges(XElement element, string attribute) =>
        element.Attribute(attribute) is { } value ? ValueReader.ReadEdges(value.Value) : default;
}
