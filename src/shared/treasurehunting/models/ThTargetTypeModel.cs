using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(314)]
public class ThTargetTypeModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThTargetType Type { get; private set; }
    [ProtoMember(3)] private ThTargetDifficultyModel[] _difficulties;
    [ProtoMember(4)] public TextId DescriptionId { get; private set; }
    [ProtoMember(5)] public SpriteRef Icon { get; private set; }
}
