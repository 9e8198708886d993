using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>An ability that a cat has on treasure hunts.</summary>
[ProtoContract(303)]
public class TreasureHuntingAbilityModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TreasureHuntingAbility Type { get; private set; }

    /// <summary>The number of times that the ability can be used in a hunt.</summary>
    [ProtoMember(3)] public int Attempts { get; private set; }
    [ProtoMember(4)] public int Power { get; private set; }
    [ProtoMember(5)] private TextId _descriptionId;
    [ProtoMember(6)] public Item? Item1 { get; private set; }
    [ProtoMember(7)] public Item? Item2 { get; private set; }

    public TextParams GetDescription()
    {
        var parameters = new Dictionary<string, object?> { ["power"] = Power };
        if (Item1 is not null) parameters["id_item1"] = Item1.TitleID;
        if (Item2 is not null) parameters["id_item2"] = Item2.TitleID;
        return TextParams.Format(_descriptionId.Key, parameters);
    }
}
