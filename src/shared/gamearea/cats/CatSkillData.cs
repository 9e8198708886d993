using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.GameArea.Cats;

/// <summary>The design data of a skill that cats can learn.</summary>
[ProtoContract(119)]
public class CatSkillData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    [ProtoMember(5)] public ProfessionType ProfessionType { get; private set; }
    [ProtoMember(6)] private TreasureHuntingAbilityModel[]? _abilityModels;
    [ProtoMember(7)] public Item? ClassItem { get; private set; }

    /// <summary>
    /// Returns the skill's ability on treasure hunts. Levels count from 0. Levels above the last ability use the last one.
    /// </summary>
    public TreasureHuntingAbilityModel? GetThAbilityForLevel(int skillLevel) =>
        _abilityModels is { Length: > 0 } ? _abilityModels.AtOrNearest(skillLevel) : null;
}
