using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Boards;

/// <summary>A target on a board: something that has to be found to win, or a chest, which needn't be found.</summary>
public sealed class ThTargetInfo(int index, Item item, IReadOnlyItemArray? chestContent)
{
    public int Index { get; } = index;
    public Item Item { get; } = item;
    public IReadOnlyItemArray? ChestContent { get; } = chestContent;

    public bool IsRequired => Item.ItemCategory != ItemCategory.Chest;
    public bool IsEmptyChest => !IsRequired && ChestContent is null;

    /// <summary>Whether the target is a chest that contained a cat's tokens when the board was generated.</summary>
    public bool IsGoldChest { get; } =
        item.ItemCategory == ItemCategory.Chest && chestContent is not null
        && chestContent.Any(content => content.Item?.ItemCategory == ItemCategory.Token);
}
