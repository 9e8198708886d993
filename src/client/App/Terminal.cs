using System.Globalization;
using System.Text.RegularExpressions;

namespace Game.App;

/// <summary>The terminal in which the game was started, if there is one.</summary>
internal static partial class Terminal
{
    /// <summary>Prints a line of rich text: in colour to a person, plain to a file.</summary>
    public static void PrintError(string line) =>
        Console.Error.WriteLine(ColorTag.Replace(line, Console.IsErrorRedirected ? _ => "" : Escape));

    private static string Escape(Match tag)
    {
        if (!tag.Groups[1].Success) return "\e[0m";
        var color = int.Parse(tag.Groups[1].ValueSpan, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return $"\e[38;2;{color >> 16};{color >> 8 & 255};{color & 255}m";
    }

    [GeneratedRegex("<color=#([0-9A-F]{6})>|</color>")]
    private static partial Regex ColorTag { get; }
}
