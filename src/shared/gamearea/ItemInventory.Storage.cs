using Shared.GameArea.Items;

namespace Shared.GameArea;

public sealed partial class ItemInventory
{
    /// <summary>Which items need a building to lie in, and how much goes in.</summary>
    /// <remarks>It asks the town every time, so that a building which was added counts like after the next load.</remarks>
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
