using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>A line from a point in one direction of length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>How far it is to a level plane, or null when the ray never meets it.</summary>
    public float? DistanceToHeight(float height)
    {
        var distance = (height - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? distance : null;
    }
}
