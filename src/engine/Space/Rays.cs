using System.Numerics;

namespace Moxa.Engine.Space;

public readonly record struct RayHit(Collider Collider, Vector3 Point, float Distance)
{
    public SceneObject Object => Collider.Object;
}

/// <summary>
/// Finds the colliders that a ray or a sphere hits. A mask has one bit for each layer, as <see cref="Layers.Mask"/> makes it.
/// </summary>
public sealed class Rays
{
    private readonly World _world;

    internal Rays(World world) => _world = world;

    /// <summary>The nearest collider that the ray hits.</summary>
    public RayHit? Cast(Ray ray, float maxDistance = float.PositiveInfinity, uint mask = Layers.All)
    {
        Collider? nearest = null;
        foreach (var collider in _world.Active<Collider>())
        {
            if ((mask >> collider.Object.Layer & 1) == 0 || collider.Hit(ray) is not { } distance || distance > maxDistance) continue;
            (nearest, maxDistance) = (collider, distance);
        }
        return nearest is null ? null : new(nearest, ray.At(maxDistance), maxDistance);
    }

    /// <summary>Adds every collider that a sphere touches to a list, which the caller can reuse.</summary>
    public void Overlap(Vector3 center, float radius, List<Collider> into, uint mask = Layers.All)
    {
        foreach (var collider in _world.Active<Collider>())
            if ((mask >> collider.Object.Layer & 1) != 0 && collider.Overlaps(center, radius)) into.Add(collider);
    }
}
