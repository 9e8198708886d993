using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>A ray. Its direction has to have the length 1, so that distances along the ray are world units.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>How far along the ray the horizontal plane at this height is, or null when the ray never meets it.</summary>
    public float? DistanceToHeight(float height)
    {
        var distance = (height - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? distance : null;
    }
}
