using System.Collections.Concurrent;

namespace Shared.Utilities;

/// <summary>Stores items by type. A lookup for a type also finds the items of its interfaces and base types.</summary>
public sealed class TypedDictionary<TItem>
{
    private readonly ConcurrentDictionary<Type, HashSet<TItem>> _items = new();

    public void Add<TKey>(TItem item) => _items.GetOrAdd(typeof(TKey), static _ => []).Add(item);

    public void Remove<TKey>(TItem item)
    {
        if (_items.TryGetValue(typeof(TKey), out var items)) items.Remove(item);
    }

    public IEnumerable<TItem> Get<TKey>() => Get(typeof(TKey));

    public IEnumerable<TItem> Get(Type type) =>
        type.GetSignature().SelectMany(t => _items.TryGetValue(t, out var items) ? items : Enumerable.Empty<TItem>());
}
