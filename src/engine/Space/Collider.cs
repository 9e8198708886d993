using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>Where an object can be hit by rays. Nothing bounces: there are no forces.</summary>
public abstract class Collider : Component
{
    /// <summary>How far along the ray it is hit, or null.</summary>
    public abstract float? Hit(Ray ray);

    public abstract bool Overlaps(Vector3 center, float radius);
}

/// <summary>A box that moves, turns and grows with its object.</summary>
public sealed class BoxCollider : Collider
{
    [SceneField] public Vector3 Center { get; set; }
    [SceneField] public Vector3 Size { get; set; } = Vector3.One;

    public override float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.Matrix, out var inverse)) return null;
        var origin = Vector3.Transform(ray.Origin, inverse) - Center;
        // Not normalised, so that a distance in the box's space is one in the world's.
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        var half = Size / 2;

        float near = 0, far = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (direction[axis] == 0)
            {
                if (MathF.Abs(origin[axis]) > half[axis]) return null;
                continue;
            }
            var a = (-half[axis] - origin[axis]) / direction[axis];
            var b = (half[axis] - origin[axis]) / direction[axis];
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
        }
        return near <= far ? near : null;
    }

    public override bool Overlaps(Vector3 center, float radius)
    {
        if (!Matrix4x4.Invert(Transform.Matrix, out var inverse)) return false;
        var local = Vector3.Transform(center, inverse) - Center;
        var nearest = Transform.ToWorld(Vector3.Clamp(local, -Size / 2, Size / 2) + Center);
        return Vector3.DistanceSquared(center, nearest) <= radius * radius;
    }
}
