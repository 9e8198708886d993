using Shared.GameArea.Items;

namespace Shared.GameArea;

public sealed partial class ItemInventory
{
    /// <summary>Knows which items need a building to store them, and its capacity.</summary>
    /// <remarks>Asks the town every time, so that a new building counts at once and not only after the next load.</remarks>
    private sealed class ItemStorage(GameAreaState gameArea)
    {
        private readonly HashSet<Item> _limitedItems =
        [
            gameArea.Config.CoinItem, gameArea.Config.FoodItem, gameArea.Config.MaterialsItem,
            .. gameArea.Config.Items.Where(item => item.ItemCategory == ItemCategory.Things),
        ];

        public long GetLimit(Item item) =>
            _limitedItems.Contains(item) ? gameArea.Buildings.GetStorage(item)?.State.Metrics.ResourceCapacity ?? 0 : long.MaxValue;
    }
}
