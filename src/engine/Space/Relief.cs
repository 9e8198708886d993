using System.Numerics;
using System.Runtime.CompilerServices;
using Moxa.Engine.Storage;

namespace Moxa.Engine.Space;

/// <summary>
/// A height map of a model. A ray from above hits the model where the player sees it, or passes over its roof and goes on to what stands
/// behind. That takes a few dozen steps, however many triangles the model has.
/// </summary>
public sealed class Relief
{
    /// <summary>The width of a cell of the map, and the length of a step along the ray.</summary>
    private const float Grain = 0.15f;

    /// <summary>The lowest height in the map, so that rays also hit a model in the gaps between its walls.</summary>
    private const float Ground = 0.2f;

    private readonly Lazy<float[]> _heights;
    private readonly int _columns;

    /// <param name="path">A .glb file. Its triangles are read when a ray first comes near.</param>
    public Relief(string path)
    {
        (Min, Max) = ModelFile.ReadBounds(path);
        _columns = (int)((Max.X - Min.X) / Grain) + 1;
        _heights = new(() => ReadHeights(path));
    }

    /// <summary>The corners of the box that the model fills.</summary>
    public Vector3 Min { get; }
    public Vector3 Max { get; }

    /// <summary>How far along a line in the model's own space the model is hit, or null.</summary>
    public float? Hit(Vector3 origin, Vector3 direction)
    {
        if (BoxCollider.Intersect(origin, direction, Min, Max) is not var (near, far)) return null;
        var step = Grain / direction.Length();
        var heights = _heights.Value;
        for (var at = near; at <= far; at += step)
        {
            var point = origin + direction * at;
            if (point.Y <= heights[PlaceOf(point)]) return at;
        }
        return null;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private int PlaceOf(Vector3 point)
    {
        var place = (Vector3.Clamp(point, Min, Max) - Min) / Grain;
        return (int)place.Z * _columns + (int)place.X;
    }

    private float[] ReadHeights(string path)
    {
        var heights = new float[PlaceOf(Max) + 1];
        Array.Fill(heights, Ground);
        var corners = ModelFile.ReadTriangles(path);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var (corner, right, left) = (corners[i], corners[i + 1] - corners[i], corners[i + 2] - corners[i]);
            // Enters the triangle's corners, and enough points between them that no cell under the triangle is left out.
            var steps = (int)(MathF.Max(right.Length(), left.Length()) / Grain) + 1;
            for (var r = 0; r <= steps; r++)
                for (var l = 0; r + l <= steps; l++)
                {
                    var point = corner + (right * r + left * l) / steps;
                    ref var height = ref heights[PlaceOf(point)];
                    height = MathF.Max(height, point.Y);
                }
        }
        return heights;
    }
}
