/*
 * Supplies an obstacle's properties from design data, including the cat for which its tile is
 * cheaper.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Shared.TreasureHunting.Models;

[ProtoContract(318)]
[ProtoInclude(100)]
public class ThSimpleObstacleModel : ThModModel, IObstacle
{
    [ProtoMember(1)] public AssetRef Prefab { get; private set; }
    [ProtoMember(2)] public bool IsResistant { get; private set; }
    [ProtoMember(3)] public CatData? DemandedCat { get; private set; }
    /// <summary>
    /// The percentage of the level's ModEnergy that the demanded cat still pays, so a smaller value
    /// means a bigger discount.
    /// </summary>
    [ProtoMember(4)] public int ReduceEnergyPercentage { get; private set; }
}
