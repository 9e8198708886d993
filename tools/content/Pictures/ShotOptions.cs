using System.Globalization;

namespace Moxa.Content.Pictures;

/// <summary>The options of "content shot", which follow the name and the file.</summary>
internal sealed record ShotOptions
{
    public int Width { get; init; } = 1920;
    public int Height { get; init; } = 1080;

    /// <summary>For how many days the town has been played. If null, the sample decides.</summary>
    public int? Days { get; init; }
    public string Language { get; init; } = "en";

    /// <summary>For how many seconds the game runs after the opening and after each click, before the picture is taken.</summary>
    public double Seconds { get; init; } = 1.5;

    /// <summary>The names of buttons that are clicked first, in this order.</summary>
    public IReadOnlyList<string> Clicks { get; init; } = [];

    public static ShotOptions Parse(ReadOnlySpan<string> words) => words switch
    {
        [] => new(),
        [.. var rest, "--size", var size] when size.Split('x') is [var width, var height] =>
            Parse(rest) with { Width = (int)Number(width), Height = (int)Number(height) },
        [.. var rest, "--days", var days] => Parse(rest) with { Days = (int)Number(days) },
        [.. var rest, "--language", var language] => Parse(rest) with { Language = language },
        [.. var rest, "--seconds", var seconds] => Parse(rest) with { Seconds = Number(seconds) },
        [.. var rest, "--click", var button] when Parse(rest) is var before => before with { Clicks = [.. before.Clicks, button] },
        [var width] => new() { Width = (int)Number(width) },
        _ => throw new ShotException($"shot doesn't know '{string.Join(' ', words)}'. Run content without a word for its options."),
    };

    private static double Number(string text) =>
        double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new ShotException($"'{text}' is no number.");
}
