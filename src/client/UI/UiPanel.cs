using System.Numerics;
using Game.Managers;
using Moxa.Engine.Ui;
using Shared.Platform.Messages;

namespace Game.UI;

/// <summary>
/// A view inside a popup. Subscriptions that the view makes outside OnCreated, OnEnabled and OnStarted end when the popup closes or opens
/// again.
/// </summary>
public abstract class UiPanel<TPopup> : UiComponent where TPopup : Popup
{
    public TPopup Popup => field ??= Object.InParents<TPopup>()
        ?? throw new InvalidOperationException($"{Object.Name} doesn't stand in a {typeof(TPopup).Name}.");

    public bool IsShown => Object.ActiveSelf;

    /// <summary>Whether the view is shown and has a corner inside the window.</summary>
    public bool IsOnScreen => HasCornerWithin(World.Canvases.Size);

    /// <summary>
    /// Like <see cref="IsOnScreen"/>, but the corner may also be up to two window widths to the left or right of the window.
    /// </summary>
    public bool IsOnScreenHeight => HasCornerWithin(World.Canvases.Size * new Vector2(5, 1));

    protected override ICollection<IDisposable>? ListenScope => Object.InParents<Popup>()?.Subscriptions;

    public virtual void Show() => Object.SetActive(true);
    public virtual void Hide() => Object.SetActive(false);

    /// <summary>Called only by popups that update their panels.</summary>
    public virtual void OnFrameUpdate() { }
    public virtual void Refresh() { }

    /// <summary>
    /// Calls the handler for every command of this type that was run. The subscription ends in the same way as those of <c>Listen</c>.
    /// </summary>
    protected IDisposable ListenTo<TMessage>(Action<TMessage> handler)
    {
        Action? stop = null;
        return Listen(() => stop = GameManager.GameArea.Dispatcher.Listen(handler), () => stop!());
    }

    private bool HasCornerWithin(Vector2 size)
    {
        if (!IsShown) return false;
        var (min, max) = (Rect.Rect.Min, Rect.Rect.Max);
        foreach (var corner in (ReadOnlySpan<Vector2>)[min, max, new(min.X, max.Y), new(max.X, min.Y)])
        {
            var fromMiddle = Vector3.Abs(Rect.ToWorld(new(corner, 0)));
            if (fromMiddle.X <= size.X / 2 && fromMiddle.Y <= size.Y / 2) return true;
        }
        return false;
    }
}
