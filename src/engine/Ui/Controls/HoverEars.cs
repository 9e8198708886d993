using Moxa.Engine.Animation;

namespace Moxa.Engine.Ui;

/// <summary>Lets a pair of cat's ears rise from behind a control while the pointer is on the control.</summary>
public sealed class HoverEars : UiComponent
{
    private const float RiseTime = 0.12f, FallTime = 0.08f, Height = 34;

    private float _risen;

    /// <summary>The ears. The screen's file places them behind the control, where they are hidden, and they rise from there.</summary>
    [SceneField]
    public RectTransform Ears { get; set; } = null!;

    protected override void OnEnabled()
    {
        _risen = 0;
        Ears.Object.SetActive(false);
    }

    protected override void OnFrame(float seconds)
    {
        var up = Object.Get<Selectable>() is { State: ControlState.Hovered or ControlState.Pressed };
        var risen = Math.Clamp(_risen + (up ? seconds / RiseTime : -seconds / FallTime), 0, 1);
        if (risen == _risen) return;
        _risen = risen;
        Ears.Object.SetActive(risen > 0);
        Ears.Shift = new(0, Height * (up ? Ease.OutBack(risen) : risen));
    }
}
