using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(319)]
public abstract class ThModDifficultyModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
}
