/*
 * Stores only the prefab and the resistance, and answers the rest of IObstacle with constants, so
 * design data can't name a cat that gets a discount.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>An obstacle that costs every cat the same energy.</summary>
[ProtoContract(350)]
[ProtoInclude(101)]
public class DungeonSimpleObstacleModel : ThModModel, IObstacle
{
    [ProtoMember(1)] public AssetRef Prefab { get; private set; }
    [ProtoMember(2)] public bool IsResistant { get; private set; }

    public CatData? DemandedCat => null;
    public int ReduceEnergyPercentage => 0;
}
