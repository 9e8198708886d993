/*
 * Converts colours between float and byte parts; the rich text of a float colour is made from its
 * byte form.
 */
using Moxa.Engine.Drawing;
using Shared.GameArea;

namespace Game.Utility;

public static class ColorExtension
{
    /// <summary>The colour as rich text names it, such as "#FF7F00".</summary>
    public static string GetAsSpecialString(this Color color) => color.ToIntColor().GetAsSpecialString();

    public static Color ToColor(this IntColor color) => new(color.R / 255f, color.G / 255f, color.B / 255f);

    public static IntColor ToIntColor(this Color color)
    {
        // Cuts off the fraction, so 0.5 gives 127; the mask wraps larger results, so 2 gives 254.
        static int Byte(float part) => (int)(part * 255) & 0xFF;
        return new(Byte(color.R), Byte(color.G), Byte(color.B));
    }
}
