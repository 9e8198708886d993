namespace Moxa.Desktop.Drawing;

/// <summary>
/// Parts of a shader that can be left out without changing the picture. A software renderer would still compute them for every pixel.
/// </summary>
[Flags]
internal enum SkippedEffects
{
    None = 0,
    /// <summary>No darkness is near.</summary>
    Night = 1,
    /// <summary>Only leaves and running water show brush strokes.</summary>
    Strokes = 2,
    /// <summary>The scene is light without lamps.</summary>
    Lamps = 4,
}
