using System.Numerics;

namespace Moxa.Engine.Ui;

/// <summary>The transform of an object in the window, with the opacity, the clip and the hit test that the groups above it set.</summary>
internal readonly record struct Place(Matrix3x2 Matrix, float Alpha, Rect Clip, bool TakesHits)
{
    /// <summary>The place of an object on a canvas, given that of its parent.</summary>
    public Place Of(RectTransform node, in Matrix3x2 canvas)
    {
        var world = node.Matrix;
        var place = this with { Matrix = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42) * canvas };
        var components = node.Object.Components;
        for (var i = 0; i < components.Count; i++)
            switch (components[i])
            {
                case CanvasGroup { IsRunning: true } group:
                    place = place with { Alpha = place.Alpha * group.Alpha, TakesHits = place.TakesHits && group.TakesHits };
                    break;
                case Mask { IsRunning: true }:
                    place = place with { Clip = place.Clip.Intersect(place.Around(node.Rect)) };
                    break;
            }
        return place;
    }

    public Vector2 ToWindow(Vector2 point) => Vector2.Transform(point, Matrix);

    /// <summary>The smallest upright rectangle of the window that holds the area.</summary>
    public Rect Around(Rect area)
    {
        var a = ToWindow(area.Min);
        var b = ToWindow(area.Max);
        var c = ToWindow(new(area.Min.X, area.Max.Y));
        var d = ToWindow(new(area.Max.X, area.Min.Y));
        return new(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    public bool Contains(Rect area, Vector2 windowPoint) =>
        Clip.Contains(windowPoint) && Matrix3x2.Invert(Matrix, out var inverse) && area.Contains(Vector2.Transform(windowPoint, inverse));
}
