using Game.Protobuf;
using Shared.GameArea.Items;
using Util;

namespace Shared.GameArea;

/// <summary>
/// Everything that the player owns. When items are added, those for which there is no room are lost without an error: check
/// <see cref="CanAddItemAmount"/> first where that matters.
/// </summary>
[ProtoContract(59)]
public sealed partial class ItemInventory
{
    private ItemStorage _itemStorage;

    public ItemInventory()
    {
    }

    public ItemInventory(GameAreaState gameArea) => GameArea = gameArea;

    /// <summary>Raised with the amount that was really added, and the reason.</summary>
    public event Action<ItemAmount, ItemSource>? ItemAdded;

    public event Action<ItemAmount, ItemSource>? ItemRemoved;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private ItemArray _inventoryItems = new();

    public IReadOnlyItemArray Items => _inventoryItems;

    /// <summary>Finds the items that need a storage. Called when a town has been created or loaded.</summary>
    public void Initialize() => _itemStorage = new(GameArea);

    /// <inheritdoc cref="AddItems"/>
    public ItemArray AddItem(ItemAmount item, ItemSourceType sourceType, string? senderObject) =>
        AddItems(new ItemArray(item), sourceType, senderObject);

    /// <returns>The items that fitted in. Screens show these, and not the ones that were passed in.</returns>
    public ItemArray AddItems(IReadOnlyItemArray items, ItemSourceType sourceType, string? senderObject)
    {
        ArgumentNullException.ThrowIfNull(items);
        var fitting = GetFitting(items);
        foreach (var item in fitting)
        {
            // Special items are only shown, never stored.
            if (item.Item!.ItemCategory == ItemCategory.Special) continue;
            _inventoryItems.Merge(item);
            ItemAdded.TryInvoke(item, new(sourceType, senderObject));
        }
        return fitting;
    }

    /// <summary>The items that would fit in if all were added now, one after another.</summary>
    public ItemArray GetFitting(IEnumerable<ItemAmount> items)
    {
        var fitting = new ItemArray();
        foreach (var item in items)
        {
            if (item.Item is null) throw new ArgumentException("Item is null", nameof(items));
            var amount = Math.Min(item.Amount, GetRoom(item.Item) - GetHeldAmount(item.Item, fitting));
            if (amount > 0) fitting.Add(item.Select(amount));
        }
        return fitting;
    }

    /// <summary>Removes the amount, or all that the player has if that is less. Returns whether the player had the whole amount.</summary>
    public bool RemoveItem(ItemAmount item, ItemSourceType sourceType, string? senderObject)
    {
        var complete = _inventoryItems.RemoveAmount(item);
        if (item.Amount > 0) ItemRemoved.TryInvoke(item, new(sourceType, senderObject));
        return complete;
    }

    /// <inheritdoc cref="RemoveItem"/>
    public bool RemoveItems(IReadOnlyItemArray items, ItemSourceType sourceType, string? senderObject)
    {
        var complete = _inventoryItems.RemoveAmount(items);
        foreach (var item in items) ItemRemoved.TryInvoke(item, new(sourceType, senderObject));
        return complete;
    }

    public ItemAmount GetItemAmount(Item item) => new(item, _inventoryItems.GetAmount(item));

    /// <summary>Whether the player owns at least this amount. True for null.</summary>
    public bool ContainsItemAmount(ItemAmount? item) => item is null || _inventoryItems.ContainsAmount(item);

    /// <inheritdoc cref="ContainsItemAmount"/>
    public bool ContainsItemsArray(IReadOnlyItemArray? items) => items is null || _inventoryItems.ContainsAmount(items);

    public long GetLimit(Item item) => _itemStorage.GetLimit(item);
    public bool CanAddItem(Item item) => GetRoom(item) > 0;
    public bool CanAddItemAmount(ItemAmount item) => item.Amount <= GetRoom(item.Item!);

    /// <summary>Whether each item alone would fit in. All of them together may not.</summary>
    public bool CanAddItemsArray(IReadOnlyItemArray items) => items.All(CanAddItemAmount);

    /// <summary>Reduces an amount to the free room.</summary>
    /// <returns>Whether there is room for the whole amount.</returns>
    public bool ApplyLimit(ItemAmount original, out ItemAmount corrected)
    {
        var room = GetRoom(original.Item!);
        var fits = original.Amount <= room;
        corrected = fits ? original : original.Select(Math.Max(0, room));
        return fits;
    }

    public override string ToString() => _inventoryItems.ToString();

    /// <summary>Returns the free room for an item. Negative if the player has more than the storage can hold.</summary>
    private long GetRoom(Item item) => GetLimit(item) - GetHeldAmount(item, _inventoryItems);

    /// <summary>Returns how much of the item's storage is in use. All things in the warehouse share its space.</summary>
    private static long GetHeldAmount(Item item, ItemArray items)
    {
        if (item.ItemCategory != ItemCategory.Things) return items.GetAmount(item);
        var things = 0L;
        foreach (var held in items)
            if (held.Item?.ItemCategory == ItemCategory.Things) things += held.Amount;
        return things;
    }
}
