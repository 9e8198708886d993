namespace Shared.GameArea.Items;

/// <summary>Items to look at: a price, a reward, what the player owns.</summary>
public interface IReadOnlyItemArray : IReadOnlyList<ItemAmount>
{
    bool IsEmpty();

    /// <summary>The index of the first entry with the same item and the same amount.</summary>
    int IndexOf(ItemAmount item);
    int IndexOf(Item item);
    int IndexOf(string name);

    bool Contains(Item item);
    bool Contains(string name);

    /// <summary>Whether there is at least this much of the item: a test of amounts, not of equality.</summary>
    bool Contains(ItemAmount item);

    long GetAmount(Item? item);
    long GetAmount(string name);

    bool ContainsAmount(ItemAmount item);

    /// <summary>Whether this covers the sum of all entries, item by item.</summary>
    bool ContainsAmount(IReadOnlyItemArray items);
}
