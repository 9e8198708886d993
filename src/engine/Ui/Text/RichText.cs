using System.Text;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui.Text;

/// <summary>A character or a sprite of a text, with the colour a tag gave it.</summary>
public readonly record struct Symbol(int Character, Color? Color, Sprite? Sprite);

/// <summary>
/// Reads the tags a text may hold: &lt;color=#5DB45C&gt;...&lt;/color&gt;, where the colour may also be a name of the theme,
/// and &lt;sprite="Currencies" name="coin"&gt;. Whatever else stands in angle brackets is text.
/// </summary>
public static class RichText
{
    /// <summary>Stands for a sprite where a character is expected.</summary>
    private const int ObjectCharacter = 0xFFFC;

    /// <param name="theme">Finds the colours and sprites that tags name. Without a theme, tags are shown as text.</param>
    public static void Read(string text, ITextTheme? theme, List<Symbol> symbols)
    {
        symbols.Clear();
        var colors = new ColorStack();
        var rest = text.AsSpan();
        while (!rest.IsEmpty)
        {
            if (theme is not null && rest[0] == '<' && rest.IndexOf('>') is > 0 and var end
                && ReadTag(rest[1..end], theme, ref colors, symbols))
            {
                rest = rest[(end + 1)..];
                continue;
            }
            Rune.DecodeFromUtf16(rest, out var character, out var length);
            if (character.Value != '\r') symbols.Add(new(character.Value, colors.Current, null));
            rest = rest[length..];
        }
    }

    private static bool ReadTag(ReadOnlySpan<char> tag, ITextTheme theme, ref ColorStack colors, List<Symbol> symbols)
    {
        if (tag is "/color")
        {
            colors.Pop();
            return true;
        }
        if (tag.StartsWith("color="))
        {
            var name = tag["color=".Length..].Trim('"');
            if (!Color.TryParse(name, out var value) && !theme.TryColor(name, out value)) return false;
            colors.Push(value);
            return true;
        }
        if (tag.StartsWith("sprite=") || tag.StartsWith("sprite "))
        {
            var start = tag.IndexOf("name=\"");
            var name = start < 0 ? tag["sprite=".Length..].Trim('"') : tag[(start + "name=\"".Length)..];
            if (start >= 0 && name.IndexOf('"') is >= 0 and var quote) name = name[..quote];
            if (theme.FindSprite(name) is not { } sprite) return false;
            symbols.Add(new(ObjectCharacter, colors.Current, sprite));
            return true;
        }
        return false;
    }

    private struct ColorStack
    {
        private List<Color>? _colors;

        public readonly Color? Current => _colors is [.., var color] ? color : null;
        public void Push(Color color) => (_colors ??= []).Add(color);
        public readonly void Pop() { if (_colors is [.., _]) _colors.RemoveAt(_colors.Count - 1); }
    }
}

/// <summary>Finds the colours and sprites that the tags of a text name.</summary>
public interface ITextTheme
{
    bool TryColor(ReadOnlySpan<char> name, out Color color);
    Sprite? FindSprite(ReadOnlySpan<char> name);
}
