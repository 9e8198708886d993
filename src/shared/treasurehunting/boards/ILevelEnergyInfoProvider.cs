namespace Shared.TreasureHunting.Boards;

/// <summary>The energy that it costs to dig on a tile.</summary>
public interface ILevelEnergyInfoProvider
{
    int TileEnergy { get; }

    /// <summary>The additional energy for a tile with an obstacle.</summary>
    int ModEnergy { get; }
}
