using System.Numerics;

namespace Moxa.Desktop.Drawing;

/// <summary>The view frustum of a pass.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _depth;
    private readonly float _pixel;

    /// <param name="height">The height of the render target, in pixels.</param>
    public Frustum(in Matrix4x4 viewProjection, int height)
    {
        var columns = Matrix4x4.Transpose(viewProjection);
        _left = Plane(columns.W + columns.X);
        _right = Plane(columns.W - columns.X);
        _bottom = Plane(columns.W + columns.Y);
        _top = Plane(columns.W - columns.Y);
        _near = Plane(columns.W + columns.Z);
        _depth = columns.W;
        _pixel = 2 / (height * columns.Y.AsVector3().Length());
    }

    /// <summary>The direction in which the camera looks.</summary>
    public Vector3 Ahead => _near.AsVector3();

    public bool Sees(in BoundingSphere bounds)
    {
        var at = new Vector4(bounds.Center, 1);
        var within = -bounds.Radius;
        return Vector4.Dot(_left, at) > within && Vector4.Dot(_right, at) > within
            && Vector4.Dot(_bottom, at) > within && Vector4.Dot(_top, at) > within && Vector4.Dot(_near, at) > within;
    }

    /// <summary>The length that covers one pixel at an object's distance.</summary>
    public float PixelAt(in BoundingSphere bounds) => MathF.Max(Vector4.Dot(_depth, new(bounds.Center, 1)), 0) * _pixel;

    private static Vector4 Plane(Vector4 plane) => plane / plane.AsVector3().Length();
}
