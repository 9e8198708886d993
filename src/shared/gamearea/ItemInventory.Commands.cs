/*
 * Lets the player throw away one item or buy items for premium currency, as two commands that
 * change the inventory of their GameArea. The request given to the constructor is the part that
 * gets serialized. Check validates it, throws if it can't be met, and keeps the computed amount in
 * a field. Execute then works with that amount, so it must follow a successful Check on the same
 * object.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea;

public sealed partial class ItemInventory
{
    /// <summary>Throws away a single item.</summary>
    [ProtoContract(221)]
    [ProtoInclude(450)]
    public class DropItem : Command
    {
        /// <summary>
        /// Set by Check and not serialized, so a command that has just been deserialized has no
        /// amount until Check has run.
        /// </summary>
        private ItemAmount _drop;

        public DropItem()
        {
        }

        public DropItem(Item item) => _item = item;

        [ProtoMember(1)] private Item? _item;

        protected override bool Check()
        {
            if (_item is null) throw new InvalidOperationException("Item to drop is null");
            _drop = new(_item, 1);
            var inventory = GameArea.Inventory;
            // Check returns true or throws, never false: a missing item surfaces as an exception
            // that names the held amount.
            return inventory.ContainsItemAmount(_drop) ? true : throw new InvalidOperationException(
                $"Cannot remove ({_item.ToDebugString()}) from inventory: inventory ({inventory.GetItemAmount(_item)}), actual: ({_drop})");
        }

        protected override void Execute() => GameArea.Inventory.RemoveItem(_drop, ItemSourceType.Warehouse, GetType().FullName);
    }

    /// <summary>Buys items for premium currency, such as those that are missing for a price.</summary>
    [ProtoContract(89)]
    [ProtoInclude(451)]
    public class ExchangeItems : Command
    {
        /// <summary>
        /// The total price, computed by Check. Execute charges this amount instead of converting
        /// again, so the player pays what was tested against the inventory.
        /// </summary>
        private ItemAmount _premium;

        public ExchangeItems()
        {
        }

        public ExchangeItems(IEnumerable<ItemAmount?> items)
        {
            _items = new();
            _items.SafeMerge(items);
        }

        [ProtoMember(1)] private ItemArray? _items;

        protected override bool Check()
        {
            if (_items is null) throw new InvalidOperationException("Items to exchange is null");

            // An item without a price would be free, and a negative amount would pay for the others.
            if (_items.FirstOrDefault(item => item.Amount < 1 || GameArea.ConvertToPremiumAmount(item) < 1) is { } unpriced)
                throw new InvalidOperationException($"Cannot buy ({unpriced}) for premium");

            var inventory = GameArea.Inventory;
            if (!inventory.CanAddItemsArray(_items)) throw new InvalidOperationException($"Cannot add items to inventory: ({_items})");
            _premium = GameArea.ConvertToPremium(_items);
            return inventory.ContainsItemAmount(_premium) ? true : throw new InvalidOperationException(
                $"Cannot remove premium from inventory: inventory: ({inventory.GetItemAmount(GameArea.Config.PremiumItem)}), actual: ({_premium})");
        }

        protected override void Execute()
        {
            var sender = GetType().FullName;
            GameArea.Inventory.RemoveItem(_premium, ItemSourceType.CurrencyExchange, sender);
            GameArea.Inventory.AddItems(_items!, ItemSourceType.CurrencyExchange, sender);
        }
    }
}
