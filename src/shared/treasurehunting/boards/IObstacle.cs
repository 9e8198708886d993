using Shared.Assets;
using Shared.GameArea.Cats;

namespace Shared.TreasureHunting.Boards;

/// <summary>Something that lies on a tile and makes it harder to dig.</summary>
public interface IObstacle
{
    AssetRef Prefab { get; }

    /// <summary>It is good at hiding things.</summary>
    bool IsResistant { get; }

    /// <summary>The cat that knows how to deal with it.</summary>
    CatData? DemandedCat { get; }

    /// <summary>How much of the energy it takes is left when that cat is there.</summary>
    int ReduceEnergyPercentage { get; }
}
