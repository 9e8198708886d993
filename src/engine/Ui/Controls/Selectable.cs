using Moxa.Engine.Input;

namespace Moxa.Engine.Ui;

public enum ControlState { Normal, Hovered, Pressed, Disabled, On }

/// <summary>A part of a screen that answers the pointer. How it looks is up to the components that read its state.</summary>
public abstract class Selectable : UiComponent, IPointerDown, IPointerUp, IPointerHover, ISelectable, ICursorSource
{
    private bool _isHovered, _isPressed;

    /// <summary>If false, the control looks disabled and does nothing.</summary>
    [SceneField]
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the control and all canvas groups around it are interactable.</summary>
    public bool IsInteractable => Interactable && AreGroupsInteractable;

    protected bool AreGroupsInteractable
    {
        get
        {
            for (var above = Object; above is not null; above = above.Parent)
                if (above.Get<CanvasGroup>() is { IsRunning: true, Interactable: false }) return false;
            return true;
        }
    }

    public virtual ControlState State =>
        !Interactable
            ? ControlState.Disabled
            : _isPressed ? ControlState.Pressed : _isHovered && IsInteractable ? ControlState.Hovered : ControlState.Normal;

    public virtual CursorShape Cursor => IsRunning && IsInteractable ? CursorShape.Hand : CursorShape.Arrow;

    protected override void OnDisabled() => _isHovered = _isPressed = false;

    // Called when a press selects or deselects the control. Most controls do nothing then.
    public virtual void Selected() { }
    public virtual void Deselected() { }

    public virtual void PointerEnter(PointerEvent e) => _isHovered = true;
    public virtual void PointerExit(PointerEvent e) => _isHovered = false;
    public virtual void PointerDown(PointerEvent e) => _isPressed = IsInteractable;
    public virtual void PointerUp(PointerEvent e) => _isPressed = false;
}
