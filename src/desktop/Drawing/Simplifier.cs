using System.Numerics;
using System.Runtime.InteropServices;

namespace Moxa.Desktop.Drawing;

/// <summary>Makes the coarse twin of a surface: corners that lie close together become one, and triangles without an inside go.</summary>
internal static class Simplifier
{
    /// <param name="grain">Corners nearer than about this become one.</param>
    public static ushort[] Simplify(ReadOnlySpan<Vector3> corners, ReadOnlySpan<ushort> triangles, float grain)
    {
        var twins = Twins(corners, grain);
        var simple = new List<ushort>(triangles.Length);
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (twins[triangles[i]], twins[triangles[i + 1]], twins[triangles[i + 2]]);
            if (a != b && b != c && c != a) Add(simple, a, b, c);
        }
        return [.. simple];
    }

    /// <summary>The same with every corner kept, but moved to where its twin lies.</summary>
    public static (Vector3[] Corners, ushort[] Triangles) Gather(ReadOnlySpan<Vector3> corners, ReadOnlySpan<ushort> triangles, float grain)
    {
        var twins = Twins(corners, grain);
        var moved = new Vector3[corners.Length];
        for (var i = 0; i < moved.Length; i++) moved[i] = corners[twins[i]];
        var left = new List<ushort>(triangles.Length);
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (twins[a] != twins[b] && twins[b] != twins[c] && twins[c] != twins[a]) Add(left, a, b, c);
        }
        return (moved, [.. left]);
    }

    private static void Add(List<ushort> triangles, ushort a, ushort b, ushort c)
    {
        triangles.Add(a);
        triangles.Add(b);
        triangles.Add(c);
    }

    /// <summary>For each corner the first one that lies in the same grain.</summary>
    private static ushort[] Twins(ReadOnlySpan<Vector3> corners, float grain)
    {
        var known = new Dictionary<long, ushort>(corners.Length / 2);
        var twins = new ushort[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            var cell = Vector3.Round(corners[i] / grain);
            // 21 bits for each direction: no model has two million grains in a row.
            var key = ((long)cell.X & 0x1FFFFF) << 42 | ((long)cell.Y & 0x1FFFFF) << 21 | (long)cell.Z & 0x1FFFFF;
            ref var twin = ref CollectionsMarshal.GetValueRefOrAddDefault(known, key, out var isKnown);
            if (!isKnown) twin = (ushort)i;
            twins[i] = twin;
        }
        return twins;
    }
}
