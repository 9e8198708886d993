namespace Util;

/// <summary>
/// The dice for all that no server plays again: where a cat strolls, which sound is heard, what lies on a tile.
/// The rules have their own, which are saved with the town.
/// </summary>
public static class Luck
{
    // One for each thread: what the server or a socket draws takes nothing out of the game's sequence.
    [ThreadStatic] private static Random? _dice;

    public static Random Dice => _dice ??= new();

    /// <summary>From now on this thread draws the same numbers in every run.</summary>
    public static void Seed(int seed) => _dice = new(seed);
}
