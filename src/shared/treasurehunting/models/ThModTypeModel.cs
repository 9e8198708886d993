using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(323)]
public class ThModTypeModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThModType Type { get; private set; }
    [ProtoMember(3)] private ThModDifficultyModel[] _difficulties;
}
