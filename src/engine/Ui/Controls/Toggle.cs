using Util;

namespace Moxa.Engine.Ui;

/// <summary>A button that is on or off, and changes with every click.</summary>
public sealed class Toggle : Button
{
    [SceneField]
    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed.TryInvoke(value);
        }
    }

    /// <summary>Also raised when code sets the value; <see cref="Button.OnClick"/> is only raised for clicks.</summary>
    public event Action<bool>? Changed;

    public override ControlState State => base.State is var state && IsOn && state != ControlState.Disabled ? ControlState.On : state;

    protected override void OnClicking() => IsOn = !IsOn;
}

/// <summary>Makes a toggle look like a switch: its knob slides over, and the track behind it shows or hides its colour.</summary>
public sealed class SwitchLook : UiComponent
{
    private const float SlideTime = 0.12f;

    private float _place = -1;

    /// <summary>The knob, which slides from the left edge of its parent to the right.</summary>
    [SceneField]
    public RectTransform Knob { get; set; } = null!;

    /// <summary>The part of the switch that is only visible when it is on.</summary>
    [SceneField]
    public CanvasGroup? OnLook { get; set; }

    /// <summary>A picture on the switch, which is half transparent when the switch is off.</summary>
    [SceneField]
    public Graphic? Mark { get; set; }

    protected override void OnFrame(float seconds)
    {
        var target = Object.Get<Toggle>() is { IsOn: true } ? 1f : 0;
        if (_place == target) return;
        _place = _place < 0 ? target : Math.Clamp(_place + (target > _place ? seconds : -seconds) / SlideTime, 0, 1);
        Knob.AnchorMin = Knob.AnchorMax = Knob.AnchorMin with { X = _place };
        Knob.Pivot = Knob.Pivot with { X = _place };
        if (OnLook is not null) OnLook.Alpha = _place;
        if (Mark is not null) Mark.Color = Mark.Color.WithAlpha(0.5f + _place / 2);
    }
}
