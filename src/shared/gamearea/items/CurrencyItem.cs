using Game.Protobuf;
using Shared.Assets;

namespace Shared.GameArea.Items;

/// <summary>An item that the player owns in numbers: coins, food, experience, the tokens of cats, the things of the warehouse.</summary>
[ProtoContract(92)]
public class CurrencyItem : Item
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; set; }
    [ProtoMember(3)] public TextId DescriptionID { get; set; }
    [ProtoMember(4)] public SpriteRef Icon { get; set; }
    [ProtoMember(5)] public ItemCategory ItemCategory { get; set; }
    [ProtoMember(6)] public int MaxInventoryAmount { get; set; }
    [ProtoMember(7)] public ItemAmount? SellPrice { get; set; }

    public override string ToString() => this.ToDebugString();
}
