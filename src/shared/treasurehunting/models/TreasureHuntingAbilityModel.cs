using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(303)]
public class TreasureHuntingAbilityModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TreasureHuntingAbility Type { get; private set; }
    [ProtoMember(3)] public int Attempts { get; private set; }
    [ProtoMember(4)] public int Power { get; private set; }
    [ProtoMember(5)] private TextId _descriptionId;
    [ProtoMember(6)] public Item Item1 { get; private set; }
    [ProtoMember(7)] public Item Item2 { get; private set; }
}
