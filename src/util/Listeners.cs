namespace Util;

/// <summary>
/// Those who listen to an event where many come and go all the time. An ordinary event copies its whole list for each of them.
/// </summary>
public sealed class Listeners
{
    private readonly List<Action?> _listeners = [];

    public int Count => _listeners.Count;

    public void Add(Action listener) => _listeners.Add(listener);

    public void Remove(Action listener)
    {
        // Somebody may leave while all are told: the others keep their places until that is over.
        if (_listeners.LastIndexOf(listener) is >= 0 and var place) _listeners[place] = null;
    }

    /// <summary>Tells everybody who is still there when it is their turn. Who joins meanwhile is told the next time.</summary>
    public void TryInvoke()
    {
        for (int i = 0, count = _listeners.Count; i < count; i++) _listeners[i].TryInvoke();
        _listeners.RemoveAll(static listener => listener is null);
    }
}
