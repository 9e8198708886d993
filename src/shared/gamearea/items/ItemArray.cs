using Game.Protobuf;

namespace Shared.GameArea.Items;

/// <summary>
/// An ordered list of amounts. Merging keeps one entry for each item, while adding and inserting can create several.
/// Items are the same when they are the same record of the design data.
/// </summary>
[ProtoContract(96)]
public sealed partial class ItemArray : IReadOnlyItemArray
{
    [ProtoMember(1)] private List<ItemAmount> list = [];

    public ItemArray()
    {
    }

    public ItemArray(ItemAmount item) => list.Add(item);

    public ItemArray(IEnumerable<ItemAmount> items) => list.AddRange(items);

    public int Count => list.Count;
    public bool IsEmpty() => list.Count == 0;

    public long TotalAmount
    {
        get
        {
            var total = 0L;
            foreach (var entry in list) total += entry.Amount;
            return total;
        }
    }

    public int IndexOf(ItemAmount item) => list.IndexOf(item);

    public int IndexOf(Item item)
    {
        for (var i = 0; i < list.Count; i++)
            if (list[i].Item == item) return i;
        return -1;
    }

    public int IndexOf(string name)
    {
        for (var i = 0; i < list.Count; i++)
            if (list[i].Item is { } item && item.Name == name) return i;
        return -1;
    }

    public bool Contains(Item item) => IndexOf(item) >= 0;
    public bool Contains(string name) => IndexOf(name) >= 0;
    public bool Contains(ItemAmount item) => GetAmount(item.Item) >= item.Amount;

    public long GetAmount(Item? item)
    {
        var amount = 0L;
        foreach (var entry in list)
            if (entry.Item == item) amount += entry.Amount;
        return amount;
    }

    public long GetAmount(string name)
    {
        var amount = 0L;
        foreach (var entry in list)
            if (entry.Item is { } item && item.Name == name) amount += entry.Amount;
        return amount;
    }

    public bool ContainsAmount(ItemAmount item) => Contains(item);

    public bool ContainsAmount(IReadOnlyItemArray items)
    {
        for (var i = 0; i < items.Count; i++)
            if (GetAmount(items[i].Item) < items.GetAmount(items[i].Item)) return false;
        return true;
    }

    /// <summary>Adds the amount to the first entry of the same item. Appends a copy if there is none.</summary>
    public void Merge(ItemAmount item)
    {
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i].Item != item.Item) continue;
            list[i] = list[i].Add(item.Amount);
            return;
        }
        list.Add(item.Clone());
    }

    public void Merge(IEnumerable<ItemAmount> items)
    {
        foreach (var item in items) Merge(item);
    }

    /// <summary>Merges an amount, unless it is null, zero or without an item.</summary>
    public void SafeMerge(ItemAmount? item)
    {
        if (item is { Item: not null, Amount: not 0 }) Merge(item);
    }

    public void SafeMerge(IEnumerable<ItemAmount?>? items)
    {
        foreach (var item in items ?? []) SafeMerge(item);
    }

    /// <summary>
    /// Removes an amount of an item: an entry with exactly this amount, or else parts of the item's entries, from the last one backwards.
    /// If there isn't enough, removes what there is and returns false.
    /// </summary>
    public bool RemoveAmount(ItemAmount item)
    {
        if (Remove(item)) return true;
        var remaining = item.Amount;
        for (var i = list.Count - 1; i >= 0 && remaining > 0; i--)
        {
            var entry = list[i];
            if (entry.Item != item.Item) continue;
            if (remaining < entry.Amount)
            {
                list[i] = entry.Subtract(remaining);
                remaining = 0;
            }
            else
            {
                list.RemoveAt(i);
                remaining -= entry.Amount;
            }
        }
        return remaining == 0;
    }

    public bool RemoveAmount(IEnumerable<ItemAmount> items)
    {
        var all = true;
        foreach (var item in items) all &= RemoveAmount(item);
        return all;
    }

    public void Sort() => list.Sort();
    public ItemArray Clone() => new(list);
    public List<ItemAmount> ToList() => [.. list];

    /// <summary>Whether both arrays have the same items with the same amounts, in the same order.</summary>
    public bool Equals(ItemArray? other) => other is not null && list.SequenceEqual(other.list);

    public override string ToString() =>
        list.Count == 0 ? "Count: 0, Items: None" : $"Count: {list.Count} Items: {string.Join(",", list)}";
}
