/*
 * Holds the inverse of each bone's rest matrix, so that Bend can turn a pose, blended from two
 * clips if needed, into skinning matrices without inverting anything per call.
 */
using System.Numerics;
using BonePlace = Raylib_cs.Transform;

namespace Moxa.Desktop.Drawing;

/// <summary>The bones of a model in their bind pose.</summary>
internal sealed class Skeleton
{
    private readonly Matrix4x4[] _toRest;

    public Skeleton(ReadOnlySpan<BonePlace> rest)
    {
        _toRest = new Matrix4x4[rest.Length];
        for (var i = 0; i < rest.Length; i++)
            Matrix4x4.Invert(Matrix(rest[i].Translation, rest[i].Rotation, rest[i].Scale), out _toRest[i]);
    }

    public int Count => _toRest.Length;

    /// <summary>Writes the skinning matrices of a pose, as the shader takes them.</summary>
    public void Bend(Clips clips, in Moxa.Engine.Drawing.Pose pose, Span<Matrix4x4> into)
    {
        var now = clips.At(pose.Clip, pose.Time);
        var next = clips.At(pose.NextClip ?? pose.Clip, pose.NextTime);
        for (var bone = 0; bone < _toRest.Length; bone++)
        {
            var at = pose.Blend > 0 ? Clips.Mix(now[bone], next[bone], pose.Blend) : now[bone];
            // Vectors are rows here, so the left matrix acts first: a vertex goes from its rest
            // place into the bone's space, then out to the posed bone. A pose equal to the rest
            // pose gives the identity.
            into[bone] = Matrix4x4.Transpose(_toRest[bone] * Matrix(at.Translation, at.Rotation, at.Scale));
        }
    }

    private static Matrix4x4 Matrix(Vector3 translation, Quaternion rotation, Vector3 scale) =>
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(translation);
}
