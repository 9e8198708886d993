/*
 * Carries the design data of a box: the properties that every item has, a prefab, and the amounts
 * inside it in Content. It has no logic of its own, and its debug text comes from ItemExtensions.
 */
using Game.Protobuf;
using Shared.Assets;

namespace Shared.GameArea.Items;

/// <summary>A box of items. The player only ever gets its content, never the box itself.</summary>
[ProtoContract(91)]
public class ChestItem : Item
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; set; }
    [ProtoMember(3)] public TextId DescriptionID { get; set; }
    [ProtoMember(4)] public SpriteRef Icon { get; set; }
    [ProtoMember(5)] public AssetRef Prefab { get; set; }
    [ProtoMember(6)] public ItemCategory ItemCategory { get; set; }
    [ProtoMember(7)] public int MaxInventoryAmount { get; set; }
    [ProtoMember(8)] public ItemAmount? SellPrice { get; set; }
    [ProtoMember(9)] public ItemArray Content { get; set; }

    public override string ToString() => this.ToDebugString();
}
