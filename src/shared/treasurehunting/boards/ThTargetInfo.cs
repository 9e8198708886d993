using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Boards;

/// <summary>Something to find: what wins the game, or a chest that needn't be found.</summary>
public sealed class ThTargetInfo(int index, Item item, IReadOnlyItemArray? chestContent)
{
    public int Index { get; } = index;
    public Item Item { get; } = item;
    public IReadOnlyItemArray? ChestContent { get; } = chestContent;

    public bool IsRequired => Item.ItemCategory != ItemCategory.Chest;
    public bool IsEmptyChest => !IsRequired && ChestContent is null;

    /// <summary>A chest with a cat's tokens, as it was laid out.</summary>
    public bool IsGoldChest { get; } =
        item.ItemCategory == ItemCategory.Chest && chestContent is not null
        && chestContent.Any(content => content.Item?.ItemCategory == ItemCategory.Token);
}
