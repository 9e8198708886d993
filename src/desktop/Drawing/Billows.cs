/*
 * Builds a repeating cloud texture from a height map. Make piles up overlapping domes cloud by
 * cloud with AddDome, which joins them through Either. It then smooths the map and packs slopes,
 * height and relative height into the four channels of each pixel. Positions wrap at the edges
 * both when domes are written and when At reads, so opposite sides of the picture fit together.
 */
using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The relief of a bank of clouds, seamless: the slope along x and z (red, green), the height (blue) and how open it lies (alpha).</summary>
internal static class Billows
{
    /// <summary>
    /// Must be a power of two, because Size - 1 serves as the bit mask that wraps coordinates.
    /// </summary>
    private const int Size = 256;
    /// <summary>Pixels for each unit of the land.</summary>
    private const float Fineness = Size / 64f;
    private const int Clouds = 62, DomesPerCloud = 9;
    private const float Highest = 2.1f;
    /// <summary>Neighbours closer than this in height melt into each other.</summary>
    private const float Melting = 0.45f;

    // Clouds lie across the player's view.
    private static readonly Vector2 _across = Vector2.Normalize(new(1, -1));

    public static Texture Make()
    {
        var heights = new float[Size * Size];
        // The fixed seed gives the same clouds each time; adding or reordering draws from it
        // changes the picture.
        var random = new Random(5);
        for (var cloud = 0; cloud < Clouds; cloud++)
        {
            var center = new Vector2(random.NextSingle(), random.NextSingle()) * Size;
            var size = 0.75f + 0.75f * random.NextSingle() * random.NextSingle();
            AddDome(heights, center, 4.6f * size, 0.75f * size);
            for (var i = 0; i < DomesPerCloud; i++)
            {
                // Steps of about 137 degrees spread the domes around the middle without lining
                // them up.
                var (sin, cos) = MathF.SinCos(i * 2.4f + random.NextSingle());
                var away = 0.5f + 0.6f * MathF.Sqrt((float)i / DomesPerCloud);
                var place = _across * cos * 4.4f + new Vector2(-_across.Y, _across.X) * sin * 2.3f;
                var radius = (2.2f - away) * (1.3f + 0.8f * random.NextSingle()) * size;
                // The offset is in units and the center in pixels, hence Fineness. Domes farther
                // out are smaller and lower.
                AddDome(heights, center + place * away * size * Fineness, radius, (1.4f - away) * 0.7f * size + 0.30f * radius);
            }
        }
        var smooth = Smooth(Smooth(Smooth(heights)));
        var around = smooth;
        // Smooth returns a new array, so the finer heights stay intact for the comparison below.
        for (var i = 0; i < 6; i++) around = Smooth(around, 3);
        var pixels = new byte[Size * Size * 4];
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
            {
                var i = y * Size + x;
                // Stores 0.5 plus a quarter of the slope: flat gives 127, a slope of 1 gives 191,
                // and slopes beyond 2 are clamped.
                pixels[i * 4] = ToByte(0.5f + (At(smooth, x + 1, y) - At(smooth, x - 1, y)) * Fineness / 8);
                pixels[i * 4 + 1] = ToByte(0.5f + (At(smooth, x, y + 1) - At(smooth, x, y - 1)) * Fineness / 8);
                pixels[i * 4 + 2] = ToByte(smooth[i] / Highest);
                // Above 127 where the spot rises over its blurred surroundings, below it in folds.
                pixels[i * 4 + 3] = ToByte(0.5f + (smooth[i] - around[i]) * 0.8f);
            }
        return new("billows", Size, Size, pixels) { Repeats = true };
    }

    /// <param name="top">Its height, in units like the radius.</param>
    private static void AddDome(float[] heights, Vector2 center, float radius, float top)
    {
        var reach = (int)(radius * Fineness) + 1;
        for (var dy = -reach; dy <= reach; dy++)
            for (var dx = -reach; dx <= reach; dx++)
            {
                var inside = 1 - (dx * dx + dy * dy) / (radius * radius * Fineness * Fineness);
                if (inside <= 0) continue;
                ref var height = ref heights[((int)center.Y + dy & (Size - 1)) * Size + ((int)center.X + dx & (Size - 1))];
                height = Either(height, MathF.Pow(inside, 0.62f) * top);
            }
    }

    // The larger one, with a soft fold between the two.
    private static float Either(float a, float b)
    {
        var near = MathF.Max(Melting - MathF.Abs(a - b), 0) / Melting;
        // Two equal heights of 1 give 1.1125. The last factor fades the extra to zero over empty
        // ground, so a lone dome keeps its shape.
        return MathF.Max(a, b) + near * near * Melting / 4 * MathF.Min(MathF.Min(a, b) / Melting, 1);
    }

    private static float[] Smooth(float[] heights, int step = 1)
    {
        var smooth = new float[heights.Length];
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
                smooth[y * Size + x] = (At(heights, x, y) * 4 + At(heights, x - step, y) + At(heights, x + step, y)
                    + At(heights, x, y - step) + At(heights, x, y + step)) / 8;
        return smooth;
    }

    /// <summary>
    /// The mask also wraps negative numbers: -1 becomes 255.
    /// </summary>
    private static float At(float[] heights, int x, int y) => heights[(y & (Size - 1)) * Size + (x & (Size - 1))];

    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255);
}
