using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>
/// Changes how a control looks when it is hovered, pressed, disabled or on. States without a sprite of their own
/// show the normal sprite, except that a pressed control shows the hover sprite if there is one.
/// </summary>
public sealed class ControlLook : UiComponent
{
    private const float ReturnTime = 0.08f;
    private const float DisabledOpacity = 0.5f;

    private Selectable _control = null!;
    private Sprite? _rest;
    private readonly List<(Graphic Part, Color Usual, Color Special, Vector2 Underlay)> _changed = [];
    private ControlState? _shown;

    /// <summary>The image whose sprite changes; by default the one on the same object.</summary>
    [SceneField]
    public Image? Surface { get; set; }
    [SceneField]
    public Sprite? Hover { get; set; }
    [SceneField]
    public Sprite? Pressed { get; set; }
    [SceneField]
    public Sprite? Disabled { get; set; }

    /// <summary>The sprite for a toggle that is on.</summary>
    [SceneField]
    public Sprite? On { get; set; }

    /// <summary>What lies on the surface, such as a text. It moves down while the control is pressed, and then springs back.</summary>
    [SceneField]
    public RectTransform? Content { get; set; }
    [SceneField]
    public float PressDepth { get; set; } = 8;

    [SceneField]
    public Label? Label { get; set; }

    /// <summary>
    /// The colour of all labels in the content while the control is disabled. Pictures become half transparent. Null changes neither.
    /// </summary>
    [SceneField]
    public Color? DisabledTextColor { get; set; }
    [SceneField]
    public Color? OnTextColor { get; set; }

    protected override void OnCreated()
    {
        _control = Object.Get<Selectable>() ?? throw new InvalidOperationException($"{Object.Name} has a look but no control.");
        Surface ??= Object.Get<Image>();
        _rest = Surface?.Sprite;
    }

    protected override void OnFrame(float seconds)
    {
        var state = _control.State;
        if (state != _shown) Show(state);
        if (Content is null) return;
        var depth = state == ControlState.Pressed ? PressDepth : Math.Max(0, -Content.Shift.Y - PressDepth * seconds / ReturnTime);
        if (depth != -Content.Shift.Y) Content.Shift = new(0, -depth);
    }

    /// <summary>Changes the normal sprite, which is also the fallback for the other states.</summary>
    public void Rest(Sprite sprite)
    {
        _rest = sprite;
        Refresh();
    }

    /// <summary>Colours the content again. Call this after filling it, because it may have new labels or other colours.</summary>
    public void Refresh() => _shown = null;

    private void Show(ControlState state)
    {
        _shown = state;
        if (Surface is not null)
            Surface.Sprite = state switch
            {
                ControlState.Hovered => Hover,
                ControlState.Pressed => Pressed ?? Hover,
                ControlState.Disabled => Disabled,
                ControlState.On => On,
                _ => null,
            } ?? _rest;
        foreach (var (part, usual, special, underlay) in _changed)
        {
            // If other code has changed the colour during the last state, keep it: a price may have become too high, for instance.
            if (part.Color == special) part.Color = usual;
            if (part is Label label) label.Underlay = underlay;
        }
        _changed.Clear();
        if (state == ControlState.Disabled && DisabledTextColor is { } disabled)
            foreach (var part in Content?.Object.AllInChildren<Graphic>(inactive: true) ?? [])
                Change(part, part is Label ? disabled : part.Color.WithAlpha(part.Color.A * DisabledOpacity));
        else if (state == ControlState.On && OnTextColor is { } on && Label is not null) Change(Label, on);
    }

    private void Change(Graphic part, Color color)
    {
        var label = part as Label;
        _changed.Add((part, part.Color, color, label?.Underlay ?? default));
        part.Color = color;
        label?.Underlay = Vector2.Zero;
    }
}
