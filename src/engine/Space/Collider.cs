using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>The shape in which rays hit an object. There is no physics: colliders don't stop or push each other.</summary>
public abstract class Collider : Component
{
    /// <summary>The distance along the ray at which it hits the collider, or null.</summary>
    public abstract float? Hit(Ray ray);

    public abstract bool Overlaps(Vector3 center, float radius);
}

/// <summary>A box that moves, turns and grows with its object.</summary>
public sealed class BoxCollider : Collider
{
    [SceneField] public Vector3 Center { get; set; }
    [SceneField] public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>The height map of the model in the box. If it is set, rays hit the model's surface and not the box.</summary>
    public Relief? Relief { get; set; }

    public override float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.Matrix, out var inverse)) return null;
        var origin = Vector3.Transform(ray.Origin, inverse);
        // Not normalised, so that distances along the ray are the same in both spaces.
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        return Relief is not null ? Relief.Hit(origin, direction) : Intersect(origin, direction, Center - Size / 2, Center + Size / 2)?.Near;
    }

    public override bool Overlaps(Vector3 center, float radius)
    {
        if (!Matrix4x4.Invert(Transform.Matrix, out var inverse)) return false;
        var local = Vector3.Transform(center, inverse) - Center;
        var nearest = Transform.ToWorld(Vector3.Clamp(local, -Size / 2, Size / 2) + Center);
        return Vector3.DistanceSquared(center, nearest) <= radius * radius;
    }

    /// <summary>The distances at which a line enters and leaves a box, or null if it misses the box.</summary>
    internal static (float Near, float Far)? Intersect(Vector3 origin, Vector3 direction, Vector3 min, Vector3 max)
    {
        float near = 0, far = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (direction[axis] == 0)
            {
                if (origin[axis] < min[axis] || origin[axis] > max[axis]) return null;
                continue;
            }
            var a = (min[axis] - origin[axis]) / direction[axis];
            var b = (max[axis] - origin[axis]) / direction[axis];
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
        }
        return near <= far ? (near, far) : null;
    }
}
