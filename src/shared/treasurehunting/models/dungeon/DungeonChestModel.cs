using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>A kind of chest in the dungeon.</summary>
[ProtoContract(348)]
public class DungeonChestModel : Item
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; set; }
    [ProtoMember(3)] public TextId DescriptionID { get; set; }
    [ProtoMember(4)] public SpriteRef Icon { get; set; }
    [ProtoMember(5)] public AssetRef Prefab { get; private set; }

    /// <summary>The content of a silver chest. Gold chests contain <see cref="DungeonConfigModel.GoldChestRewards"/> instead.</summary>
    [ProtoMember(6)] public Reward? Content { get; private set; }

    public ItemCategory ItemCategory { get; set; } = ItemCategory.Chest;
    public int MaxInventoryAmount { get; set; }
    public ItemAmount? SellPrice { get; set; } = ItemAmount.None;

    /// <summary>Whether the chest is guaranteed to contain a cat's tokens.</summary>
    public bool IsGoldChest => Content?.HasGuaranteeItemCategory(ItemCategory.Token) ?? false;

    public override string ToString() => this.ToDebugString();
}
