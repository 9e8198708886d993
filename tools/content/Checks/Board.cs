using Moxa.Content.Source;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>The sizes of a board, as they follow from a wave and the scenery that is picked for it.</summary>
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

    /// <summary>The pieces of all boosters.</summary>
    public long BoosterParts => Scenery["_boosters"]?.Sum(name => PartsOf((string?)name)) ?? 0;

    private Record? Map => Wave.One(nameof(ThWaveConfigModel.MapConfig));

    /// <summary>What is wrong with the board whatever lies on it.</summary>
    public IEnumerable<Problem> Problems()
    {
        if (Width < 1 || Height < 1) yield return Wave.Wrong("it needs a MapConfig with BoardWidth and BoardHeight.");
        else if (Free < 0) yield return Wave.Wrong($"{Scenery} puts {Obstacles} pieces of scenery on {Tiles} tiles.");
        else if (BoosterParts >= Tiles - 1) yield return Wave.Wrong($"{Scenery} lays {BoosterParts} pieces of boosters on {Tiles} tiles.");
    }

    public static Record? SceneryOf(Record wave, Record? type) => Difficulty(type, wave.Number(nameof(ThWaveConfigModel.ModDifficulty)));
    public static Record? TargetOf(Record wave, Record? type) => Difficulty(type, wave.Number(nameof(ThWaveConfigModel.TargetDifficulty)));

    /// <summary>The entry of a type's difficulties that a wave asks for; beyond the last one it is the last.</summary>
    private static Record? Difficulty(Record? type, long index) =>
        type?.Many("_difficulties") is { Count: > 0 } all ? all[(int)Math.Clamp(index, 0, all.Count - 1)] : null;

    /// <summary>A booster's name begins with the number of its pieces.</summary>
    private static int PartsOf(string? booster) =>
        Enum.TryParse<ThBoosterType>(booster, out var type) && type != ThBoosterType.None ? type.ToString()["Booster".Length] - '0' : 0;
}
