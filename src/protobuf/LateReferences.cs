using System.Runtime.CompilerServices;

namespace Game.Protobuf;

/// <summary>A reference that may be found long after everything was read, and the object that waits for it.</summary>
internal abstract class LateOwner(object owner)
{
    public object Owner { get; set; } = owner;
}

/// <summary>One request to a context. After the answer, the same object can be used for another request.</summary>
internal sealed class Question : LateOwner
{
    private long _id;
    private Found _found = null!;

    public Question() : base(null!) => Answer = value =>
    {
        (IsAnswered, Object) = (true, value);
        _found(Owner, _id, value);
    };

    public Action<object?> Answer { get; }
    public bool IsAnswered { get; private set; } = true;
    public object? Object { get; private set; }

    public void Prepare(object owner, long id, Found found)
    {
        (Owner, _id, _found) = (owner, id, found);
        IsAnswered = false;
    }
}

/// <summary>The elements of one repeated field of references. The member is assigned once, when all of them were found.</summary>
internal sealed class ReferenceRun<T>(object owner, Action<object, T?[]> assign) : LateOwner(owner) where T : class
{
    public static readonly Found Place = (run, index, item) => ((ReferenceRun<T>)run).Set((int)index, Unsafe.As<T>(item));

    private T?[] _items = new T?[4];
    private int _placed;
    private int _size = -1;

    public bool IsComplete => _placed == _size;

    /// <summary>Called with the number of names, when the last one has been read.</summary>
    public void End(int size)
    {
        _size = size;
        Array.Resize(ref _items, size);
        AssignIfComplete();
    }

    private void Set(int index, T? item)
    {
        if (index >= _items.Length) Array.Resize(ref _items, 2 * index);
        _items[index] = item;
        _placed++;
        AssignIfComplete();
    }

    private void AssignIfComplete()
    {
        if (IsComplete) assign(Owner, _items);
    }
}

/// <summary>The elements of a JSON array of references. The member holds those that were found so far, in the array's order.</summary>
internal sealed class ReferenceArray<T>(object owner, Action<object, T?[]> assign) : LateOwner(owner) where T : class
{
    public static readonly Found Place = (array, index, item) => ((ReferenceArray<T>)array).Set((int)index, Unsafe.As<T>(item));

    private readonly SortedList<int, T?> _items = [];
    private bool _hasEnded;

    public void End()
    {
        _hasEnded = true;
        assign(Owner, [.. _items.Values]);
    }

    private void Set(int index, T? item)
    {
        _items[index] = item;
        if (_hasEnded) assign(Owner, [.. _items.Values]);
    }
}
