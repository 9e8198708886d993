using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Shared.GameArea;

public sealed partial class ItemInventory
{
    /// <summary>
    /// Which building limits which item. It is made before the buildings are, so it looks for one when first asked,
    /// and goes on looking until there is one.
    /// </summary>
    private sealed class ItemStorage
    {
        private readonly GameAreaState _gameArea;
        private readonly Dictionary<Item, BuildingState?> _storageLookup;

        public ItemStorage(GameAreaState gameArea)
        {
            _gameArea = gameArea;
            var config = gameArea.Config;
            _storageLookup = config.Items
                .Where(item => item.ItemCategory == ItemCategory.Things)
                .Union([config.CoinItem, config.FoodItem, config.MaterialsItem])
                .ToDictionary(item => item, BuildingState? (_) => null);
        }

        public long GetLimit(Item item)
        {
            if (!_storageLookup.TryGetValue(item, out var storage)) return long.MaxValue;
            storage ??= _storageLookup[item] = _gameArea.Buildings.GetStorage(item)?.State;
            return storage?.Metrics.ResourceCapacity ?? 0;
        }
    }
}
