using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>The input from which a board is generated. The same plan gives the same board on every machine.</summary>
public abstract record BoardPlan(long Seed, ThWaveConfigModel Wave, ThModTypeModel ModType, ThTargetTypeModel TargetType)
{
    public abstract ILevelEnergyInfoProvider LevelEnergyInfo { get; }
    public virtual DeterministicLevel? DeterministicLevel => null;

    public ThModDifficultyModel ModDifficulty => ModType.GetDifficulty(Wave.ModDifficulty);
    public ThTargetDifficultyModel TargetDifficulty => TargetType.GetDifficulty(Wave.TargetDifficulty);

    public abstract Map Generate();

    /// <summary>Identifies the board in error messages, with everything that is needed to generate it again.</summary>
    public virtual string Name => $"wave {Wave.Name} with seed {Seed}";
}
