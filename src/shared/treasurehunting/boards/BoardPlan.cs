using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>All that a board is made from. The same plan gives the same board, on every machine.</summary>
public abstract record BoardPlan(long Seed, ThWaveConfigModel Wave, ThModTypeModel ModType, ThTargetTypeModel TargetType)
{
    public abstract ILevelEnergyInfoProvider LevelEnergyInfo { get; }
    public virtual DeterministicLevel? DeterministicLevel => null;

    public ThModDifficultyModel ModDifficulty => ModType.GetDifficulty(Wave.ModDifficulty);
    public ThTargetDifficultyModel TargetDifficulty => TargetType.GetDifficulty(Wave.TargetDifficulty);

    public abstract Map Generate();

    /// <summary>For messages: enough to make the board again.</summary>
    public virtual string Name => $"wave {Wave.Name} with seed {Seed}";
}
