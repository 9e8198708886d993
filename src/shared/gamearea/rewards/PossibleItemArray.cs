using System.Collections;

namespace Shared.GameArea.Rewards;

/// <summary>The possible results of a draw, for display.</summary>
public sealed class PossibleItemArray : IReadOnlyList<PossibleItemAmount>
{
    private readonly List<PossibleItemAmount> _list = [];

    public PossibleItemArray()
    {
    }

    public PossibleItemArray(PossibleItemAmount item) => _list.Add(item);
    public PossibleItemArray(IEnumerable<PossibleItemAmount> items) => _list.AddRange(items);

    public int Count => _list.Count;
    public bool IsEmpty() => _list.Count == 0;

    public PossibleItemAmount this[int index]
    {
        get => _list[index];
        set => _list[index] = value;
    }

    /// <summary>Adds an alternative result. If the item is in the list already, its range is extended to cover both.</summary>
    public void SafeMerge(PossibleItemAmount? item)
    {
        if (item is { Item: not null } and not { MinAmount: 0, MaxAmount: 0 }) Put(item, (held, more) => held.Merge(more));
    }

    public void SafeMerge(IEnumerable<PossibleItemAmount?> items)
    {
        foreach (var item in items) SafeMerge(item);
    }

    /// <summary>Adds an item that is given together with the others. If it is in the list already, both ranges are added up.</summary>
    public void Add(PossibleItemAmount item) => Put(item, (held, more) => held.Add(more));

    public void Add(IEnumerable<PossibleItemAmount> items)
    {
        foreach (var item in items) Add(item);
    }

    public void Clear() => _list.Clear();

    public IEnumerator<PossibleItemAmount> GetEnumerator() => _list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Put(PossibleItemAmount item, Func<PossibleItemAmount, PossibleItemAmount, PossibleItemAmount> unite)
    {
        var index = _list.FindIndex(held => held.Item == item.Item);
        if (index < 0) _list.Add(item);
        else _list[index] = unite(_list[index], item);
    }
}
