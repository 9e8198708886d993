using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>
/// The surface on which the game is shown. A world without a window has a screen, too, so that positions on it can be computed.
/// </summary>
public sealed class Screen
{
    /// <summary>Width and height in pixels.</summary>
    public Vector2 Size { get; set { field = Vector2.Max(value, Vector2.One); } } = new(1920, 1080);

    /// <summary>The pixels along the screen's edges that something hides, such as the notch of a display.</summary>
    public Edges Covered { get; set; }

    /// <summary>Never 0, because the length of a swipe is divided by it.</summary>
    public float DotsPerInch { get; set { field = value > 0 ? value : 96; } } = 96;

    /// <summary>With 0, a frame is shown as soon as it is drawn. With any other number, it waits for the monitor's next refresh.</summary>
    public int VerticalSync { get; set; } = 1;

    /// <summary>Frames a second at most; 0 for as many as there can be.</summary>
    public int TargetFrameRate { get; set; }

    /// <summary>Objects farther from the camera than this get no shadow.</summary>
    public float ShadowDistance { get; set; } = float.PositiveInfinity;
}
