namespace Shared.TreasureHunting.Boards;

/// <summary>What digging costs.</summary>
public interface ILevelEnergyInfoProvider
{
    int TileEnergy { get; }

    /// <summary>What a tile with an obstacle costs on top.</summary>
    int ModEnergy { get; }
}
