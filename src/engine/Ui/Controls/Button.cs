using Moxa.Engine.Input;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>A control that raises <see cref="OnClick"/> when it is clicked.</summary>
public class Button : Selectable, IPointerClick
{
    public event Action? OnClick;

    /// <summary>Raised when the button is clicked while it is disabled, for instance to say what is missing.</summary>
    public event Action? Refused;

    [SceneField]
    public bool PlayDefaultButtonClickSound { get; set; } = true;

    /// <summary>
    /// Quick clicks at one place go on from a button to others of the same series, for instance to close several screens. Without a series,
    /// a double click doesn't reach the buttons that its first half has brought under the pointer.
    /// </summary>
    [SceneField]
    public string? Series { get; set; }

    /// <summary>
    /// Set this where a click spends something valuable. The button then takes a click only after a pause. So a player who clicks on and on
    /// at one place buys nothing that comes under the pointer, and nothing twice.
    /// </summary>
    [SceneField]
    public bool NeedsPause { get; set; }

    public virtual void PointerClick(PointerEvent e)
    {
        if (!AreGroupsInteractable) return;
        if (Interactable) Click();
        else Refused.TryInvoke();
    }

    /// <summary>Does the same as a click on the button.</summary>
    public void Click()
    {
        World.Canvases.TellOfPress(this);
        OnClicking();
        OnClick.TryInvoke();
    }

    /// <summary>Override this to change the control itself on a click. It is called before <see cref="OnClick"/> is raised.</summary>
    protected virtual void OnClicking() { }
}
