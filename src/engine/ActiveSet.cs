/*
 * Keeps a list of components sorted by id, which stays searchable by halving. While at least one
 * enumerator is open, nothing in that list moves: a removal only blanks its entry, and an addition
 * waits in a second list. When the last open enumerator is disposed, the blanks are dropped and
 * the waiting components inserted. Each enumerator must therefore be disposed exactly once, as
 * foreach does.
 */
namespace Moxa.Engine;

internal interface IActiveSet
{
    void Add(Component component);
    void Remove(Component component);
}

/// <summary>
/// Components in the order of their creation. They may be added and removed during an enumeration: it skips removed ones, and added ones
/// appear in the next enumeration.
/// </summary>
public sealed class ActiveSet<T> : IActiveSet where T : class
{
    private readonly List<(int Id, T? Item)> _members = [];
    private readonly List<Component> _added = [];
    private int _enumerations;
    private int _gaps;

    /// <summary>
    /// Counts waiting components too: three entries with one blank and one waiting give 3.
    /// </summary>
    public int Count => _members.Count - _gaps + _added.Count;

    public Enumerator GetEnumerator() => new(this);

    internal void Add(Component component)
    {
        if (_enumerations > 0) _added.Add(component);
        else Insert(component);
    }

    internal void Remove(Component component)
    {
        var index = IndexOf(component.Id);
        // A blank entry means that the component was removed earlier in this enumeration; if it
        // was added again since, it is waiting.
        if (index < 0 || _members[index].Item is null) _added.Remove(component);
        else if (_enumerations == 0) _members.RemoveAt(index);
        else
        {
            _members[index] = (component.Id, null);
            _gaps++;
        }
    }

    void IActiveSet.Add(Component component) => Add(component);
    void IActiveSet.Remove(Component component) => Remove(component);

    private void Insert(Component component)
    {
        if (_members.Count == 0 || _members[^1].Id < component.Id) _members.Add((component.Id, component as T));
        else _members.Insert(~IndexOf(component.Id), (component.Id, component as T));
    }

    /// <summary>The index of an id, or the complement of the index at which it would be inserted.</summary>
    private int IndexOf(int id)
    {
        int low = 0, high = _members.Count - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (_members[middle].Id == id) return middle;
            if (_members[middle].Id < id) low = middle + 1;
            else high = middle - 1;
        }
        return ~low;
    }

    private void EndEnumeration()
    {
        if (--_enumerations > 0) return;
        // Blanks go first: a component removed and added again would otherwise find its own id,
        // and the complement would be a negative index.
        if (_gaps > 0) _members.RemoveAll(static m => m.Item is null);
        _gaps = 0;
        foreach (var component in _added) Insert(component);
        _added.Clear();
    }

    public struct Enumerator : IDisposable
    {
        private readonly ActiveSet<T> _set;
        private int _index = -1;

        internal Enumerator(ActiveSet<T> set)
        {
            _set = set;
            set._enumerations++;
        }

        public readonly T Current => _set._members[_index].Item!;

        public bool MoveNext()
        {
            while (++_index < _set._members.Count) if (_set._members[_index].Item is not null) return true;
            return false;
        }

        public readonly void Dispose() => _set.EndEnumeration();
    }
}
