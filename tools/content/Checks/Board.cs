using Moxa.Content.Source;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>The size of a board, and how many tiles of each kind it has. Computed from a wave and its scenery.</summary>
public sealed class Board(Record wave, Record scenery)
{
    public Record Wave { get; } = wave;
    public Record Scenery { get; } = scenery;
    public long Width => Map?.Number(nameof(ThMapConfigModel.BoardWidth)) ?? 0;
    public long Height => Map?.Number(nameof(ThMapConfigModel.BoardHeight)) ?? 0;
    public long Tiles => Math.Min(Map?.Number(nameof(ThMapConfigModel.TilesAmount)) ?? 0, Width * Height);
    public long Obstacles => Scenery.Numbers("_amounts").Sum();

    /// <summary>Tiles without scenery, not counting the one where the cats start.</summary>
    public long Free => Tiles - 1 - Obstacles;

    /// <summary>How many pieces all boosters have together.</summary>
    public long BoosterParts => Scenery["_boosters"]?.Sum(name => PartsOf((string?)name)) ?? 0;

    private Record? Map => Wave.One(nameof(ThWaveConfigModel.MapConfig));

    /// <summary>The problems that don't depend on the targets and items on the board.</summary>
    public IEnumerable<Problem> Problems()
    {
        if (Width < 1 || Height < 1) yield return Wave.Wrong("it needs a MapConfig with BoardWidth and BoardHeight.");
        else if (Free < 0) yield return Wave.Wrong($"{Scenery} puts {Obstacles} pieces of scenery on {Tiles} tiles.");
        else if (BoosterParts >= Tiles - 1) yield return Wave.Wrong($"{Scenery} lays {BoosterParts} pieces of boosters on {Tiles} tiles.");
    }

    public static Record? SceneryOf(Record wave, Record? type) => Difficulty(type, wave.Number(nameof(ThWaveConfigModel.ModDifficulty)));
    public static Record? TargetOf(Record wave, Record? type) => Difficulty(type, wave.Number(nameof(ThWaveConfigModel.TargetDifficulty)));

    /// <summary>Returns a type's entry for the given difficulty, or the last entry if the difficulty is higher.</summary>
    private static Record? Difficulty(Record? type, long index) =>
        type?.Many("_difficulties") is { Count: > 0 } all ? all[(int)Math.Clamp(index, 0, all.Count - 1)] : null;

    /// <summary>The number of a booster's pieces is the digit after "Booster" in its name, as in "Booster3T1".</summary>
    private static int PartsOf(string? booster) =>
        Enum.TryParse<ThBoosterType>(booster, out var type) && type != ThBoosterType.None ? type.ToString()["Booster".Length] - '0' : 0;
}
