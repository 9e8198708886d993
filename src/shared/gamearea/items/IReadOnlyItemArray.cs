namespace Shared.GameArea.Items;

/// <summary>A read-only list of items and their amounts, such as a price, a reward, or what the player owns.</summary>
public interface IReadOnlyItemArray : IReadOnlyList<ItemAmount>
{
    bool IsEmpty();

    /// <summary>The index of the first entry with the same item and the same amount.</summary>
    int IndexOf(ItemAmount item);
    int IndexOf(Item item);
    int IndexOf(string name);

    bool Contains(Item item);
    bool Contains(string name);

    /// <summary>Whether the array contains at least this amount of the item, in one entry or in several.</summary>
    bool Contains(ItemAmount item);

    long GetAmount(Item? item);
    long GetAmount(string name);

    bool ContainsAmount(ItemAmount item);

    /// <summary>Whether this array contains at least as much of each item as the other one.</summary>
    bool ContainsAmount(IReadOnlyItemArray items);
}
