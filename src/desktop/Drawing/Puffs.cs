using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Where the puffs of a piece of darkness float: a thick hem of small ones, and big ones here and there inside.</summary>
internal static class Puffs
{
    private const float Apart = 1.7f;
    private const float BigOnesPerUnit = 0.02f;

    public static (Matrix4x4[] Hem, Matrix4x4[] Inside) Of(Mist mist)
    {
        var hem = new List<Matrix4x4>();
        var inside = new List<Matrix4x4>();
        var half = mist.Size / 2;
        foreach (var square in mist.Squares)
        {
            // The same darkness always looks the same.
            var random = new Random((int)(square.X * 10) * 7919 + (int)(square.Y * 10));
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            {
                if (mist.Squares.Any(s => Vector2.DistanceSquared(s, square + new Vector2(x, z) * mist.Size) < 0.01f)) continue;
                var (length, depth) = x == 0 ? (mist.Size.X, mist.Size.Y) : (mist.Size.Y, mist.Size.X);
                // As many as fit; a short edge gets one now and then.
                for (var at = random.NextSingle() * Apart; at < length; at += Apart * (0.7f + 0.6f * random.NextSingle()))
                {
                    var inwards = MathF.Min(random.NextSingle() * 4.5f, depth / 2);
                    var (along, across) = (at - length / 2, depth / 2 - inwards);
                    var place = square + (x == 0 ? new Vector2(along, z * across) : new Vector2(x * across, along));
                    hem.Add(Puff(mist, place, 0.9f + 0.9f * random.NextSingle(), 0.2f + 0.7f * random.NextSingle(), random));
                }
            }
            for (var count = mist.Size.X * mist.Size.Y * BigOnesPerUnit + random.NextSingle(); count >= 1; count--)
            {
                var place = square + new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1) * half;
                inside.Add(Puff(mist, place, 1.5f + 1.4f * random.NextSingle(), 0.1f + 0.7f * random.NextSingle(), random));
            }
        }
        return ([.. hem], [.. inside]);
    }

    private static Matrix4x4 Puff(Mist mist, Vector2 place, float size, float height, Random random) =>
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(random.NextSingle() * MathF.Tau)
        * Matrix4x4.CreateTranslation(Vector3.Transform(new(place.X, height, place.Y), mist.Transform.Matrix));
}
