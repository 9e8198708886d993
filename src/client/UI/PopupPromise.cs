/*
 * Joins the queue's rules for one requested popup, read from the attribute of its class, with the
 * task that the requester awaits. The first call of Resolve, Discard or Fail ends that task, and
 * later ones leave its outcome as it is.
 */
namespace Game.UI;

/// <summary>A request for a popup that waits in the queue.</summary>
public sealed class PopupPromise(Type popupType, UIManager.Layers layer)
{
    private readonly PopupAttribute _attribute = PopupAttribute.Of(popupType);
    private readonly TaskCompletionSource<Popup> _popupLoaded = new();
    private Popup? _popup;

    public Type PopupType => popupType;
    public UIManager.Layers Layer => layer;
    public int Priority => _attribute.Priority;
    public bool BlockedByTutorial => _attribute.BlockedByTutorial;
    public bool IsNeverDropped => _attribute.IsNeverDropped;
    public string Name => popupType.Name;
    public Task<Popup> Task => _popupLoaded.Task;

    public bool IsChildAllowed(Type type) => _attribute.PossibleChildren.Contains(type.Name);
    public bool IsSame(Popup popup) => _popup == popup;

    public void Resolve(Popup popup)
    {
        // Set before the task completes, because completing it can run the awaiting code at once,
        // and IsSame must already recognise the popup.
        _popup = popup;
        _popupLoaded.TrySetResult(popup);
    }

    public void Discard(string reason) => Fail(new PopupDiscardedException(Name, reason));
    public void Fail(Exception exception) => _popupLoaded.TrySetException(exception);
}
