using System.Numerics;
using Moxa.Engine.Loading;

namespace Game.Assets;

public sealed record PolygonAsset : ISettings
{
    /// <summary>The outline in order; the last point joins the first.</summary>
    public Vector2[] Points { get; init; } = [];

    /// <summary>The convex hull of these points.</summary>
    public static PolygonAsset Around(IEnumerable<Vector2> points)
    {
        var across = points.OrderBy(point => point.X).ThenBy(point => point.Y).ToArray();
        return new() { Points = [.. Side(across), .. Side(across.Reverse())] };

        // Returns one half of the hull without its last point, because the other half begins with that point.
        static List<Vector2> Side(IEnumerable<Vector2> across)
        {
            var side = new List<Vector2>();
            foreach (var point in across)
            {
                while (side.Count > 1 && Vector2.Cross(side[^1] - side[^2], point - side[^1]) <= 0) side.RemoveAt(side.Count - 1);
                side.Add(point);
            }
            return side[..^1];
        }
    }

    public bool IsPointInside(Vector2 point)
    {
        var isInside = false;
        var a = Points.Length > 0 ? Points[^1] : default;
        foreach (var b in Points)
        {
            // Each edge includes only one of its ends, so that a horizontal line through a corner crosses the outline there only once.
            if (point.Y > b.Y != point.Y > a.Y && b.X + (point.Y - b.Y) / (a.Y - b.Y) * (a.X - b.X) < point.X) isInside = !isInside;
            a = b;
        }
        return isInside;
    }

    public static Vector2 ClosestOnSegment(Vector2 start, Vector2 end, Vector2 pt) =>
        (Vector2.Dot(pt - start, end - start) / Vector2.DistanceSquared(start, end)) switch
        {
            > 1 => end,
            < 0 => start,
            var t => start + (end - start) * t,
        };

    /// <summary>The point itself, or the nearest one that lies in the area.</summary>
    public Vector2 ClosestInside(Vector2 point) => IsPointInside(point) ? point : ClosestPoint(point);

    /// <summary>The point of the outline that is nearest to another point.</summary>
    public Vector2 ClosestPoint(Vector2 pt)
    {
        var (closest, least) = (Vector2.Zero, float.MaxValue);
        for (var i = 0; i < Points.Length; i++)
        {
            var candidate = ClosestOnSegment(Points[i], Points[(i + 1) % Points.Length], pt);
            var distance = Vector2.DistanceSquared(candidate, pt);
            if (distance < least) (closest, least) = (candidate, distance);
        }
        return closest;
    }
}
