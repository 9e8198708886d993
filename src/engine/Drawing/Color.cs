/*
 * Holds a colour as four floats and converts it from and to hexadecimal text, and to a packed
 * integer for drawing. Arithmetic and Lerp don't limit the parts, so they may leave the range from
 * 0 to 1; Byte clamps them only on output. Text therefore keeps just 8 bits of each part.
 */
using System.Globalization;

namespace Moxa.Engine.Drawing;

/// <summary>A colour with straight alpha; each part runs from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White { get; } = new(1, 1, 1);
    public static Color Black { get; } = new(0, 0, 0);
    public static Color Clear { get; } = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// t is not clamped: a value outside 0 to 1 goes past the two colours.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t) => new(
        from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    /// <summary>Reads "#RGB", "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        // The length includes the '#'. AllowHexSpecifier refuses signs and spaces, so only
        // hexadecimal digits pass.
        if (text.Length is not (4 or 7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
        // A short digit is divided by 15, so "#F80" gives 1, 8/15 and 0, the same as "#FF8800".
        color = text.Length switch
        {
            4 => new((value >> 8) / 15f, (value >> 4 & 15) / 15f, (value & 15) / 15f),
            7 => new((value >> 16) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f),
            _ => new((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f),
        };
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour. Write it as #RRGGBB or #RRGGBBAA.");

    public override string ToString() => A >= 1
        ? $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}"
        : $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>The colour as four bytes in memory order R, G, B, A, its parts already multiplied by its alpha.</summary>
    public uint Premultiplied() => Byte(R * A) | (uint)Byte(G * A) << 8 | (uint)Byte(B * A) << 16 | (uint)Byte(A) << 24;

    /// <summary>
    /// Adding 0.5 before the cast cuts off the fraction rounds to the nearest: 0.5 becomes 128.
    /// </summary>
    private static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
