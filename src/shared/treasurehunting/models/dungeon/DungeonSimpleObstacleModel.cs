using Game.Protobuf;
using Shared.Assets;

namespace Shared.TreasureHunting.Models.Dungeon;

[ProtoContract(350)]
[ProtoInclude(101)]
public class DungeonSimpleObstacleModel : ThModModel
{
    [ProtoMember(1)] public AssetRef Prefab { get; private set; }
    [ProtoMember(2)] public bool IsResistant { get; private set; }
}
