/*
 * Passes the list operations on to the private list that the other part of the class searches and
 * merges. Entries go in as they are, so adding an item twice gives two entries, unlike Merge. The
 * untyped IList members convert their argument with OrNone and then use the typed ones or the list
 * itself.
 */
using System.Collections;

namespace Shared.GameArea.Items;

/// <summary>The members that make the array a normal list.</summary>
public sealed partial class ItemArray : IList<ItemAmount>, IList
{
    public ItemAmount this[int index]
    {
        get => list[index];
        set => list[index] = value;
    }

    public bool IsReadOnly => false;
    public bool IsFixedSize => false;
    public bool IsSynchronized => false;
    public object SyncRoot => this;

    public void Add(ItemAmount item) => list.Add(item);
    public void Add(IEnumerable<ItemAmount> items) => list.AddRange(items);
    public void Insert(int index, ItemAmount item) => list.Insert(index, item);
    public void Insert(int index, IEnumerable<ItemAmount> items) => list.InsertRange(index, items);

    /// <summary>Removes the first entry with the same item and the same amount.</summary>
    public bool Remove(ItemAmount item) => list.Remove(item);

    /// <summary>
    /// Removes at most one entry for each given amount, and skips those without an exact match.
    /// Don't pass this array itself, because removing an entry breaks the running enumeration.
    /// </summary>
    public void Remove(IEnumerable<ItemAmount> items)
    {
        foreach (var item in items) Remove(item);
    }

    public void RemoveAt(int index) => list.RemoveAt(index);
    public void Clear() => list.Clear();

    public void CopyTo(ItemAmount[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentOutOfRangeException.ThrowIfNegative(arrayIndex);
        // With a length of 5 and an index of 3, there is room for 2 entries, so 3 entries are
        // refused before anything is copied.
        if (array.Length - arrayIndex < list.Count) throw new ArgumentException("Not enough space!");
        list.CopyTo(array, arrayIndex);
    }

    /// <summary>
    /// Returns the list's struct enumerator, so a foreach directly over an ItemArray allocates
    /// nothing. The interface versions below box it.
    /// </summary>
    public List<ItemAmount>.Enumerator GetEnumerator() => list.GetEnumerator();
    IEnumerator<ItemAmount> IEnumerable<ItemAmount>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    object? IList.this[int index]
    {
        get => list[index];
        set => list[index] = OrNone(value);
    }

    int IList.Add(object? value)
    {
        list.Add(OrNone(value));
        // IList.Add must return the index of the new entry, which is the last one.
        return list.Count - 1;
    }

    bool IList.Contains(object? value) => Contains(OrNone(value));
    int IList.IndexOf(object? value) => IndexOf(OrNone(value));
    void IList.Insert(int index, object? value) => Insert(index, OrNone(value));
    void IList.Remove(object? value) => Remove(OrNone(value));
    void ICollection.CopyTo(Array array, int index) => ((ICollection)list).CopyTo(array, index);

    /// <summary>
    /// Turns null into None, so the untyped members put no null entries into the list. An object of
    /// another type causes an InvalidCastException.
    /// </summary>
    private static ItemAmount OrNone(object? value) => (ItemAmount?)value ?? ItemAmount.None;
}
