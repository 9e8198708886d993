using Moxa.Engine.Drawing;

namespace Game.Utility;

public static class ColorExtension
{
    /// <summary>The colour as rich text names it, such as "#FF7F00".</summary>
    public static string GetAsSpecialString(this Color color)
    {
        static int Byte(float part) => (int)(part * 255) & 0xFF;
        return $"#{Byte(color.R):X2}{Byte(color.G):X2}{Byte(color.B):X2}";
    }
}
