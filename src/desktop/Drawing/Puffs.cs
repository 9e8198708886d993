using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The positions of the puffs of a darkness: a thin row along its edges.</summary>
internal static class Puffs
{
    private const float Apart = 1.5f;
    private const float Hem = 5;

    /// <summary>For each puff also a point beyond the edge. If it is dark there too, the puff is hidden.</summary>
    public static List<(Matrix4x4 Place, Vector3 Beyond)> AlongEdges(Mist mist)
    {
        var puffs = new List<(Matrix4x4, Vector3)>();
        foreach (var square in mist.Squares)
        {
            var random = Seeded(square);
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            {
                var outwards = new Vector2(x, z);
                if (mist.Squares.Any(s => Vector2.DistanceSquared(s, square + outwards * mist.Size) < 0.01f)) continue;
                var edge = square + outwards * mist.Size / 2;
                var length = x == 0 ? mist.Size.X : mist.Size.Y;
                // As many as fit; a short edge gets one by chance.
                for (var at = random.NextSingle() * Apart; at < length; at += Apart * (0.7f + 0.6f * random.NextSingle()))
                {
                    var place = edge + new Vector2(z, x) * (at - length / 2);
                    puffs.Add(
                        (Puff(mist, place - outwards * random.NextSingle() * Hem, random), InWorld(mist, place + outwards * Hem / 2, 0)));
                }
            }
        }
        return puffs;
    }

    // Seeded by the position, so that the same darkness always looks the same.
    private static Random Seeded(Vector2 square) => new((int)(square.X * 10) * 7919 + (int)(square.Y * 10));

    private static Matrix4x4 Puff(Mist mist, Vector2 place, Random random) =>
        Matrix4x4.CreateScale(1.1f * (1 + random.NextSingle())) * Matrix4x4.CreateRotationY(random.NextSingle() * MathF.Tau)
        * Matrix4x4.CreateTranslation(InWorld(mist, place, 0.3f + 0.6f * random.NextSingle()));

    private static Vector3 InWorld(Mist mist, Vector2 place, float height) =>
        Vector3.Transform(new(place.X, height, place.Y), mist.Transform.Matrix);
}
