using Shared.Assets;
using Shared.GameArea.Cats;

namespace Shared.TreasureHunting.Boards;

/// <summary>Something that lies on a tile and makes it harder to dig.</summary>
public interface IObstacle
{
    AssetRef Prefab { get; }

    /// <summary>Whether skills and boosters can't remove it. Some finds are hidden under such obstacles.</summary>
    bool IsResistant { get; }

    /// <summary>The cat that needs less energy to remove the obstacle. Null if there is none.</summary>
    CatData? DemandedCat { get; }

    /// <summary>The part of the obstacle's energy that <see cref="DemandedCat"/> still needs, in per cent.</summary>
    int ReduceEnergyPercentage { get; }
}
