namespace Moxa.Desktop.Drawing;

/// <summary>What a shader can leave out without a change in the picture. A processor would compute it for every pixel all the same.</summary>
[Flags]
internal enum Needless
{
    Nothing = 0,
    /// <summary>No darkness is near.</summary>
    Night = 1,
    /// <summary>Only leaves and running water show brush strokes.</summary>
    Strokes = 2,
    /// <summary>The scene is light without lamps.</summary>
    Lamps = 4,
}
