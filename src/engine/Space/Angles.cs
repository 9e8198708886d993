using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>Rotations as people write them: degrees about x (nod), y (turn) and z (tilt).</summary>
public static class Angles
{
    public static Quaternion ToRotation(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <summary>The angles that make the rotation, each from 0 to 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        var sinOfNod = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        // When the object looks straight up or down, turn and tilt are the same rotation: return all of it as turn.
        if (MathF.Abs(sinOfNod) > 0.99999f)
            return Positive(MathF.CopySign(MathF.PI / 2, sinOfNod), 2 * MathF.Atan2(q.Y, q.W), 0);
        return Positive(
            MathF.Asin(sinOfNod),
            MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
            MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
    }

    /// <summary>Turns +z into a direction, with +y as near to up as it gets. For a zero vector, this is no rotation.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3? up = null)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up ?? Vector3.UnitY, forward);
        if (right.LengthSquared() < 1e-12f) right = Vector3.UnitX;
        right = Vector3.Normalize(right);
        var above = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, above.X, above.Y, above.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Degrees from one rotation to another.</summary>
    public static float Between(Quaternion a, Quaternion b) =>
        float.RadiansToDegrees(2 * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)));

    private static Vector3 Positive(float x, float y, float z) => new(Positive(x), Positive(y), Positive(z));

    private static float Positive(float radians)
    {
        var degrees = float.RadiansToDegrees(radians);
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
