using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>A box that stands in the world, seen from above.</summary>
internal readonly record struct NavArea(Matrix4x4 Place, Vector3 Center, Vector3 Size)
{
    /// <summary>The smallest and largest x and z of the box's corners, with a margin around them.</summary>
    public (Vector2 Min, Vector2 Max) Bounds(float margin)
    {
        var middle = Vector3.Transform(Center, Place);
        var x = Vector3.TransformNormal(new(Size.X / 2, 0, 0), Place);
        var z = Vector3.TransformNormal(new(0, 0, Size.Z / 2), Place);
        var reach = new Vector2(MathF.Abs(x.X) + MathF.Abs(z.X), MathF.Abs(x.Z) + MathF.Abs(z.Z)) + new Vector2(margin);
        return (new Vector2(middle.X, middle.Z) - reach, new Vector2(middle.X, middle.Z) + reach);
    }

    /// <summary>Whether a point of the ground lies in the box, or beside it by less than the margin.</summary>
    public bool Covers(Vector2 point, float margin)
    {
        var middle = Vector3.Transform(Center, Place);
        var offset = point - new Vector2(middle.X, middle.Z);
        return IsWithin(offset, Vector3.TransformNormal(new(Size.X / 2, 0, 0), Place), margin)
            && IsWithin(offset, Vector3.TransformNormal(new(0, 0, Size.Z / 2), Place), margin);
    }

    private static bool IsWithin(Vector2 offset, Vector3 halfSide, float margin)
    {
        var side = new Vector2(halfSide.X, halfSide.Z);
        var length = side.Length();
        return length > 0 && MathF.Abs(Vector2.Dot(offset, side / length)) <= length + margin;
    }
}
