using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;

namespace Moxa.Engine.Ui;

public enum SelectableState { Normal, Pressed, Disabled, Toggled }

public static class ControlStateExtensions
{
    public static SelectableState ToSelectableState(this ControlState state) => state switch
    {
        ControlState.Pressed => SelectableState.Pressed,
        ControlState.Disabled => SelectableState.Disabled,
        ControlState.On => SelectableState.Toggled,
        _ => SelectableState.Normal,
    };
}

/// <summary>
/// The usual button of screens, and a tab in a <see cref="UiToggleGroup"/>. The tutorial's scripts find it by its object's name.
/// </summary>
public class UiSelectable : Button
{
    private SelectableState _state;
    private SelectableState? _shown;

    /// <summary>Whether the button is a tab of the nearest <see cref="UiToggleGroup"/> above it.</summary>
    [SceneField] public bool IsToggle { get; set; }

    /// <summary>The tabs of a group are sorted by this number. A tab with a negative one is added at the end.</summary>
    [SceneField] public int ToggleIndex { get; set; } = -1;

    /// <summary>Whether a click brings the button in front of its siblings.</summary>
    [SceneField] public bool SetAsLastSibling { get; set; }

    /// <summary>
    /// If a dragged pointer still moves by more pixels than this in the frame of its release, the release doesn't count as a click.
    /// </summary>
    [SceneField] public float Delta { get; set; } = 10;

    [SceneField] public List<Particles> ParticleSystems { get; set; } = [];

    /// <summary>The parts that change with the button's state, in addition to those that its <see cref="ControlLook"/> changes.</summary>
    [SceneField] public List<SelectableLook> Looks { get; set; } = [];

    /// <summary>Switching a tab on switches the others of its group off, and raises no click.</summary>
    [SceneField]
    public bool IsOn
    {
        get => _state == SelectableState.Toggled;
        set
        {
            if (value == IsOn) return;
            SetState(value ? SelectableState.Toggled : SelectableState.Normal);
            if (value && IsAlive) ToggleGroup?.SwitchTo(this);
        }
    }

    public UiToggleGroup? ToggleGroup { get => field ?? (IsToggle ? Object.InParents<UiToggleGroup>() : null); private set; }

    /// <summary>Only the pointer makes the button look pressed. In <see cref="SetState"/>, Pressed has the same effect as Normal.</summary>
    public override ControlState State => _state switch
    {
        SelectableState.Disabled => ControlState.Disabled,
        SelectableState.Toggled when Interactable => ControlState.On,
        _ => base.State,
    };

    /// <summary>Sets the look and <see cref="IsOn"/>. A button that looks disabled still takes clicks, so that it can say why.</summary>
    public virtual void SetState(SelectableState state) => _state = state;

    public void SetNormalSprite(Sprite sprite)
    {
        Object.Get<ControlLook>()?.Rest(sprite);
        foreach (var image in Looks.OfType<UiAnimationImage>()) image.SetNormalSprite(sprite);
    }

    public void SetToggleGroup(UiToggleGroup? group)
    {
        ToggleGroup?.UnregisterToggle(this);
        (ToggleGroup, IsToggle) = (group, group is not null);
        JoinGroup();
    }

    public void PlayVfx()
    {
        foreach (var particles in ParticleSystems)
        {
            particles.Clear();
            particles.Play();
        }
    }

    public override void PointerClick(PointerEvent e)
    {
        var isDragged = Vector2.Distance(e.Position, e.PressPosition) >= World.Pointers.DragThreshold;
        var isFlying = MathF.Abs(e.Moved.X) > Delta || MathF.Abs(e.Moved.Y) > Delta;
        if (!isDragged || !isFlying) base.PointerClick(e);
    }

    protected override void OnClicking()
    {
        if (SetAsLastSibling) Transform.SetAsLastSibling();
        ToggleGroup?.NotifyToggle(this);
    }

    protected override void OnCreated() => Actor.Offer(Object);
    protected override void OnEnabled() => JoinGroup();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Show(SelectableState.Normal);
    }

    protected override void OnDestroyed() => ToggleGroup?.UnregisterToggle(this);

    protected override void OnFrame(float seconds)
    {
        if (Looks.Count > 0) Show(State.ToSelectableState());
    }

    private void JoinGroup()
    {
        ToggleGroup?.RegisterToggle(this);
        if (IsOn) ToggleGroup?.SwitchTo(this);
    }

    private void Show(SelectableState state)
    {
        if (_shown == state) return;
        _shown = state;
        foreach (var look in Looks) look.SetState(state);
    }
}
