using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.TreasureHunting.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(119)]
public class CatSkillData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    [ProtoMember(5)] public ProfessionType ProfessionType { get; private set; }
    [ProtoMember(6)] private TreasureHuntingAbilityModel[] _abilityModels;
    [ProtoMember(7)] public Item ClassItem { get; private set; }
}
