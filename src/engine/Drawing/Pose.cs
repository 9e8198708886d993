namespace Moxa.Engine.Drawing;

/// <summary>
/// How a figure with bones stands: a moment of a clip, on its way to a moment of another (<paramref name="Blend"/> from 0 to 1).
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
