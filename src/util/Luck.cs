using System.Numerics;

namespace Util;

/// <summary>
/// Random numbers for decisions that the server doesn't repeat: where a cat strolls, which sound is played, how a tile is decorated. The
/// rules use <c>Rand</c>, which is saved with the town.
/// </summary>
public static class Luck
{
    // One for each thread, so that numbers drawn by the server or a socket don't change the game's sequence.
    [ThreadStatic] private static Random? _dice;

    public static Random Dice => _dice ??= new();

    public static float Between(float least, float most) => float.Lerp(least, most, Dice.NextSingle());

    /// <summary>A random point in a circle of radius 1, evenly distributed.</summary>
    public static Vector2 InUnitCircle()
    {
        var (sin, cos) = MathF.SinCos(Between(0, MathF.Tau));
        return new Vector2(sin, cos) * MathF.Sqrt(Dice.NextSingle());
    }

    /// <summary>From now on this thread draws the same numbers in every run.</summary>
    public static void Seed(int seed) => _dice = new(seed);
}
