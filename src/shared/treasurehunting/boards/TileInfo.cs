/*
 * Tracks what it costs to open one board cell: the level's tile energy plus a surcharge that an
 * obstacle brings. SetMod stores the obstacle and computes both surcharges, RemoveObstacle clears
 * all three together, and the two cost properties read the level's tile energy again on each
 * access.
 */
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting.Boards;

/// <summary>One cell of a board.</summary>
public sealed class TileInfo(int index, ILevelEnergyInfoProvider levelConfig, TileState initialState)
{
    private int _modEnergy;
    private int _modReducedEnergy;

    public int Index { get; } = index;
    public TileState InitialState { get; internal set; } = initialState;
    public IObstacle? Obstacle { get; private set; }

    public bool IsValid => InitialState != TileState.None;
    public bool IsBlocked => InitialState == TileState.Blocked;
    public bool HasObstacle => Obstacle is not null;
    public bool HasResistantObstacle => Obstacle is { IsResistant: true };

    /// <summary>
    /// Never below 1, even if the sum is zero or negative; tile energy 10 with surcharge 5 gives
    /// 15.
    /// </summary>
    public int RequiredEnergy => Math.Max(1, levelConfig.TileEnergy + _modEnergy);

    /// <summary>The energy that the tile costs the <see cref="IObstacle.DemandedCat"/>, which needs less than other cats.</summary>
    public int ReducedRequiredEnergy => Math.Max(1, levelConfig.TileEnergy + _modReducedEnergy);

    public void SetMod(ThModModel? modModel)
    {
        // Null, or a mod that is no obstacle, changes nothing, so an obstacle set earlier stays.
        if (modModel is not IObstacle obstacle) return;
        Obstacle = obstacle;
        _modEnergy = levelConfig.ModEnergy;
        _modReducedEnergy = MathExtension.DivideAndRound(_modEnergy * obstacle.ReduceEnergyPercentage, 100, 10);
    }

    public void RemoveObstacle()
    {
        Obstacle = null;
        _modEnergy = _modReducedEnergy = 0;
    }
}
