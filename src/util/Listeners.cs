namespace Util;

/// <summary>
/// The subscribers of an event, for events with many subscribers that come and go all the time. An ordinary event copies its whole list for
/// each change.
/// </summary>
public sealed class Listeners
{
    private readonly List<Action?> _listeners = [];

    public int Count => _listeners.Count;

    public void Add(Action listener) => _listeners.Add(listener);

    public void Remove(Action listener)
    {
        // Only clear the entry. TryInvoke may be running, and needs the others to keep their indexes.
        if (_listeners.LastIndexOf(listener) is >= 0 and var place) _listeners[place] = null;
    }

    /// <summary>
    /// Calls all subscribers. Those that are removed meanwhile are skipped, and those that are added are called the next time.
    /// </summary>
    public void TryInvoke()
    {
        for (int i = 0, count = _listeners.Count; i < count; i++) _listeners[i].TryInvoke();
        _listeners.RemoveAll(static listener => listener is null);
    }
}
