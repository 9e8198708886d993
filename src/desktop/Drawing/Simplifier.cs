using System.Numerics;

namespace Moxa.Desktop.Drawing;

/// <summary>Makes the coarse twin of a surface: corners that lie close together become one, and triangles without an inside go.</summary>
internal static class Simplifier
{
    /// <param name="grain">Corners nearer than about this become one.</param>
    public static ushort[] Simplify(ReadOnlySpan<Vector3> corners, ReadOnlySpan<ushort> triangles, float grain)
    {
        var known = new Dictionary<(int, int, int), ushort>();
        var twins = new ushort[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            var cell = Vector3.Round(corners[i] / grain);
            var key = ((int)cell.X, (int)cell.Y, (int)cell.Z);
            if (!known.TryGetValue(key, out twins[i])) known[key] = twins[i] = (ushort)i;
        }
        var simple = new List<ushort>();
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (twins[triangles[i]], twins[triangles[i + 1]], twins[triangles[i + 2]]);
            if (a != b && b != c && c != a) simple.AddRange([a, b, c]);
        }
        return [.. simple];
    }
}
