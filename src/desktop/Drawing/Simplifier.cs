using System.Numerics;
using System.Runtime.InteropServices;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// Makes a level of detail by vertex clustering: vertices in one cell of a grid become one, and triangles that have collapsed are dropped.
/// </summary>
internal static class Simplifier
{
    /// <param name="grain">The size of a grid cell.</param>
    public static ushort[] Simplify(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<ushort> triangles, float grain)
    {
        var merged = Representatives(vertices, grain);
        var simple = new List<ushort>(triangles.Length);
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (merged[triangles[i]], merged[triangles[i + 1]], merged[triangles[i + 2]]);
            if (a != b && b != c && c != a) Add(simple, a, b, c);
        }
        return [.. simple];
    }

    /// <summary>The same, but with every vertex kept, at the position of its representative.</summary>
    public static (Vector3[] Vertices, ushort[] Triangles) Gather(ReadOnlySpan<Vector3> vertices,
        ReadOnlySpan<ushort> triangles, float grain)
    {
        var merged = Representatives(vertices, grain);
        var moved = new Vector3[vertices.Length];
        for (var i = 0; i < moved.Length; i++) moved[i] = vertices[merged[i]];
        var left = new List<ushort>(triangles.Length);
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (merged[a] != merged[b] && merged[b] != merged[c] && merged[c] != merged[a]) Add(left, a, b, c);
        }
        return (moved, [.. left]);
    }

    private static void Add(List<ushort> triangles, ushort a, ushort b, ushort c)
    {
        triangles.Add(a);
        triangles.Add(b);
        triangles.Add(c);
    }

    /// <summary>For each vertex the first one in the same grid cell.</summary>
    private static ushort[] Representatives(ReadOnlySpan<Vector3> vertices, float grain)
    {
        var known = new Dictionary<long, ushort>(vertices.Length / 2);
        var merged = new ushort[vertices.Length];
        for (var i = 0; i < vertices.Length; i++)
        {
            var cell = Vector3.Round(vertices[i] / grain);
            // 21 bits for each axis are enough for two million cells in a row.
            var key = ((long)cell.X & 0x1FFFFF) << 42 | ((long)cell.Y & 0x1FFFFF) << 21 | (long)cell.Z & 0x1FFFFF;
            ref var first = ref CollectionsMarshal.GetValueRefOrAddDefault(known, key, out var isKnown);
            if (!isKnown) first = (ushort)i;
            merged[i] = first;
        }
        return merged;
    }
}
