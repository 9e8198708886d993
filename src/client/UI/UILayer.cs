using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>A canvas of popups. The popup that opened last is on top, and the back button reaches it first.</summary>
public sealed class UILayer : UiComponent
{
    private readonly List<Popup> _open = [];
    private readonly List<Popup> _walked = [];
    private Popup? _overlayOwner;

    [SceneField] public RectTransform PopupsRoot { get; set; } = null!;
    [SceneField] public ModalOverlay Overlay { get; set; } = null!;

    public Canvas Canvas => Object.Get<Canvas>()!;

    /// <summary>The open popups, the topmost last.</summary>
    public IReadOnlyList<Popup> OpenPopups => _open;

    internal void Register(Popup popup)
    {
        if (popup.IsModal)
        {
            _overlayOwner = popup;
            Overlay.SetActiveWithAnimation(true);
            Overlay.Transform.SetAsLastSibling();       // Popup.Open then puts the popup in front.
        }
        _open.Remove(popup);
        _open.Add(popup);
    }

    internal void Unregister(Popup popup)
    {
        _open.Remove(popup);
        if (_overlayOwner != popup) return;
        _overlayOwner = _open.FindLast(other => other.IsModal);
        Overlay.SetActiveWithAnimation(_overlayOwner is not null);
        if (_overlayOwner is not null) Overlay.Transform.SiblingIndex = _overlayOwner.Transform.SiblingIndex;
    }

    /// <summary>Puts an open popup below all others: it is drawn first, and the back button reaches it last.</summary>
    internal void SendToBack(Popup popup)
    {
        if (_open.Remove(popup)) _open.Insert(0, popup);
        popup.Transform.SetAsFirstSibling();
    }

    internal void FrameUpdate(float seconds)
    {
        for (var i = _open.Count - 1; i >= 0; i--)
            if (i < _open.Count) FrameUpdate(_open[i], seconds);
    }

    /// <summary>Passes a press of the back button to the open popups, from the topmost down to the first that stops the press.</summary>
    /// <returns>Whether a popup has stopped the press.</returns>
    internal bool GoBack()
    {
        _walked.Clear();
        _walked.AddRange(_open);
        for (var i = _walked.Count - 1; i >= 0; i--)
        {
            if (_walked[i].IgnoreBackButton || _walked[i].PutAway()) return true;
            _walked[i].OnBackButton();
            if (_walked[i].EndsBackWalk || _walked[i].IsClosing || _walked[i].IsClosed) return true;
        }
        return false;
    }

    protected override void OnCreated() => Overlay.Clicked = () =>
    {
        // Ignore clicks while the overlay fades out: its dialog has closed already, so they would close the popup below.
        if (_overlayOwner is not null) GoBack();
    };

    /// <summary>A popup that fails will fail in every frame: it is reported once, and the rest of the game goes on.</summary>
    private void FrameUpdate(Popup popup, float seconds)
    {
        try { popup.FrameUpdate(seconds); }
        catch (Exception e)
        {
            if (!popup.HasFailed) World.Report(e);
            popup.HasFailed = true;
        }
    }
}
