using System.Collections;

namespace Game.Protobuf.Generator;

/// <summary>A list that equals another if their elements are equal. So the compiler sees when no code has to be generated again.</summary>
internal readonly struct Seq<T>(IEnumerable<T> items) : IEquatable<Seq<T>>, IReadOnlyList<T>
{
    private readonly T[] _items = [.. items];

    public int Count => _items.Length;
    public T this[int index] => _items[index];

    public bool Equals(Seq<T> other) => _items.SequenceEqual(other._items);
    public override bool Equals(object? other) => other is Seq<T> seq && Equals(seq);
    public override int GetHashCode() => _items.Aggregate(17, (hash, item) => hash * 31 + (item?.GetHashCode() ?? 0));

    public IEnumerator<T> GetEnumerator() => ((IEnumerable<T>)_items).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
