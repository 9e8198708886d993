using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>How the town shows where a building may stand.</summary>
public sealed record BuildingSettings : ISettings
{
    public Color GridColor { get; init; } = Color.White;
    public bool UseColorAnimation { get; init; }

    /// <summary>Marks free cells. Those under the building pulse between this colour and <see cref="UnoccupiedAnimationColor"/>.</summary>
    public Color UnoccupiedColor { get; init; } = new(0, 1, 0);
    public Color UnoccupiedAnimationColor { get; init; } = new(0, 1, 0);
    public Color OccupiedColor { get; init; } = new(1, 0, 0);
    public Color OccupiedAnimationColor { get; init; } = new(1, 0, 0);

    /// <summary>Seconds from one colour to the other.</summary>
    public float AnimationSpeed { get; init; } = 1;

    public float BuildingOffsetY { get; init; } = 0.05f;

    /// <summary>How high above the land the marks lie.</summary>
    public float GridOffsetY { get; init; } = 0.05f;
}
