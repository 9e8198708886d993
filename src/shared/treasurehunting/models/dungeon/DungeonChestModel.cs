using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.TreasureHunting.Models.Dungeon;

[ProtoContract(348)]
public class DungeonChestModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; set; }
    [ProtoMember(3)] public TextId DescriptionID { get; set; }
    [ProtoMember(4)] public SpriteRef Icon { get; set; }
    [ProtoMember(5)] public AssetRef Prefab { get; private set; }
    [ProtoMember(6)] public Reward Content { get; private set; }
}
