namespace Moxa.Desktop.Drawing;

/// <summary>
/// Parts of a shader that can be left out without changing the picture. A software renderer would still compute them for every pixel.
/// </summary>
[Flags]
internal enum SkippedEffects
{
    None = 0,
    /// <summary>The darkness over the land, for parts that are out of its reach.</summary>
    Night = 1,
    /// <summary>Brush strokes, which only leaves and running water show.</summary>
    Strokes = 2,
    /// <summary>Lamps, for scenes that are fully lit without them.</summary>
    Lamps = 4,
}
