using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Where the puffs of a piece of darkness float: a thick hem of small ones, and big ones here and there inside.</summary>
internal static class Puffs
{
    public static Matrix4x4[] Of(Mist mist)
    {
        var center = mist.Transform.Position;
        var half = mist.Size * new Vector2(mist.Transform.Scale.X, mist.Transform.Scale.Z) / 2;
        // The same darkness always looks the same.
        var random = new Random(HashCode.Combine((int)center.X, (int)center.Z, 5));
        float Between(float low, float high) => low + random.NextSingle() * (high - low);
        var puffs = new List<Matrix4x4>();
        void Add(float x, float z, float size, float height) => puffs.Add(
            Model.Mirror * Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(Between(0, MathF.Tau)) * Matrix4x4.CreateTranslation(center + new Vector3(x, height, z)));

        foreach (var (along, across, isX) in new[] { (half.X, half.Y, true), (half.Y, half.X, false) })
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                for (var i = 0; i < along * 2; i++)
                {
                    var inside = MathF.Min(Between(0.2f, 2.4f) + i % 3 * 1.8f, across);
                    var (a, b) = (i - along + 0.5f, side * (across - inside));
                    Add(isX ? a : b, isX ? b : a, Between(0.9f, 1.8f), Between(0.2f, 0.9f));
                }
        for (var i = half.X * half.Y * 4 * 0.027f; i >= 1; i--)
            Add(Between(-1, 1) * MathF.Max(half.X - 5, 0), Between(-1, 1) * MathF.Max(half.Y - 5, 0), Between(1.5f, 2.9f), Between(0.1f, 0.8f));
        return [.. puffs];
    }
}
