namespace Moxa.Engine.Drawing;

/// <summary>
/// The pose of a figure with bones: a moment of one clip, blended into a moment of the next (<paramref name="Blend"/> from 0 to 1).
/// </summary>
public readonly record struct Pose(string Clip, float Time, string? NextClip = null, float NextTime = 0, float Blend = 0)
{
    public Expression Face { get; init; }
}

/// <summary>A component that moves the bones of the models on its object and below.</summary>
public interface IPosed
{
    Pose Pose { get; }
}
