using Shared.Platform.Logger;

namespace Game.UI;

/// <summary>
/// The queue of requested popups. They open one after another, the most urgent first. Only the possible children of an open popup may open
/// on top of it.
/// </summary>
public sealed class PopupsPromisesList
{
    private readonly List<PopupPromise> _popupsPromises = [];
    private readonly List<PopupPromise> _popupChildrenPromises = [];
    /// <summary>The requests for children of the current popup that are loading or open.</summary>
    private readonly List<PopupPromise> _popupProviders = [];
    private PopupPromise? _forceNext;

    /// <summary>Raised before a popup of the queue opens. Not raised for its children.</summary>
    public event Action? Began;
    /// <summary>Raised when a popup of the queue has closed and no other request waits. Not raised for its children.</summary>
    public event Action? Ended;

    /// <summary>While this returns true, popups that are blocked by tutorials wait.</summary>
    public Func<bool> IsTutorialActive { get; set; } = () => false;

    public PopupPromise? CurrentPromise { get; private set; }

    /// <summary>Whether a forced request is waiting. Another forced request would discard or delay it.</summary>
    public bool HasForced => _forceNext is not null;

    public bool IsEmpty =>
        CurrentPromise is not null ? _popupChildrenPromises.Count == 0 : _forceNext is null && _popupsPromises.Count == 0;

    /// <summary>Whether a popup will open as soon as the queue isn't paused.</summary>
    public bool HasNext => CurrentPromise is null && FindNext() is not null;

    public static bool Serves(UIManager.Layers layer) => layer is UIManager.Layers.Ui or UIManager.Layers.Treasure;

    /// <summary>
    /// Adds a request. Drops an earlier request for the same popup, unless it is <see cref="PopupPromise.IsNeverDropped"/>.
    /// </summary>
    public Task<Popup> Add(Type popupType, UIManager.Layers layer)
    {
        if (!Serves(layer)) throw new ArgumentException($"Popups of the layer {layer} don't queue: ask for {popupType.Name} at once.");
        TryRemove(popupType);
        var promise = new PopupPromise(popupType, layer);
        var line = CurrentPromise?.IsChildAllowed(popupType) == true ? _popupChildrenPromises : _popupsPromises;
        var behind = line.FindIndex(other => other.Priority < promise.Priority);
        line.Insert(behind < 0 ? line.Count : behind, promise);
        return promise.Task;
    }

    /// <summary>Adds a request that comes before all others.</summary>
    public Task<Popup> Force(Type popupType, UIManager.Layers layer)
    {
        if (_forceNext is { IsNeverDropped: true } waiting) _popupsPromises.Insert(0, waiting);
        else if (_forceNext is { } other)
        {
            Log.Error($"Next popup ({other.Name}) is overriden by ({popupType.Name})");
            other.Discard($"Force next popup is overriden by ({popupType.Name})");
        }
        TryRemove(popupType);
        _forceNext = new(popupType, layer);
        return _forceNext.Task;
    }

    public void TryRemove(Type popupType)
    {
        if (_popupsPromises.Find(promise => promise.PopupType == popupType && !promise.IsNeverDropped) is not { } old) return;
        _popupsPromises.Remove(old);
        old.Discard($"Added another one popup ({popupType.FullName}) to \"Main line\"");
    }

    /// <summary>Withdraws a forced request, unless its popup is opening already.</summary>
    public void Withdraw(Type popupType)
    {
        if (_forceNext is not { } forced || forced.PopupType != popupType) return;
        _forceNext = null;
        forced.Discard("It isn't wanted any more.");
    }

    /// <summary>Takes the next request out of the queue. Null if no popup can open now.</summary>
    public PopupPromise? Next()
    {
        if (IsEmpty) return null;
        if (CurrentPromise is not null)
        {
            var child = _popupChildrenPromises[0];
            _popupChildrenPromises.RemoveAt(0);
            _popupProviders.Add(child);
            return child;
        }
        if (FindNext() is not { } next) return null;
        if (next == _forceNext) _forceNext = null;
        else _popupsPromises.Remove(next);
        CurrentPromise = next;
        Began?.Invoke();
        return next;
    }

    /// <summary>Must be called for every popup that has closed.</summary>
    public void Destroy(Popup popup)
    {
        if (!Serves(popup.Layer)) return;
        var name = popup.GetType().Name;
        if (CurrentPromise is not { } current) Log.Error($"While the current promise is null we try to destroy it as ({name})");
        else if (current.IsSame(popup))
        {
            CheckEmpty(_popupChildrenPromises, "children promises");
            CheckEmpty(_popupProviders, "children popups");
            EndCurrent();
        }
        else if (_popupProviders.RemoveAll(child => child.IsSame(popup)) == 0) Log.Error($"Unknown popup is destroyed ({name})");

        void CheckEmpty(List<PopupPromise> children, string what)
        {
            if (children.Count == 0) return;
            var names = string.Join(",", children.Select(child => child.Name));
            Log.Error($"Attempt to destroy ({name}) while {what} is not empty. ({names})");
        }
    }

    /// <summary>Ends a request whose popup can't be shown, and goes on with the others.</summary>
    public void GiveUp(PopupPromise promise, Exception reason)
    {
        promise.Fail(reason);
        if (promise == CurrentPromise) EndCurrent();
        else _popupProviders.Remove(promise);
    }

    private PopupPromise? FindNext()
    {
        if (_forceNext is not null) return _forceNext;
        // Called in every frame by the story, so this is a loop, and not a query that allocates.
        foreach (var promise in _popupsPromises) if (!IsTutorialActive() || !promise.BlockedByTutorial) return promise;
        return null;
    }

    private void EndCurrent()
    {
        CurrentPromise = null;
        foreach (var child in _popupChildrenPromises) child.Discard("The popup it belonged to has closed.");
        _popupChildrenPromises.Clear();
        _popupProviders.Clear();
        if (IsEmpty) Ended?.Invoke();
    }
}
