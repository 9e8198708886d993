using Moxa.Engine.Animation;

namespace Moxa.Engine.Ui;

/// <summary>Sets the opacity of everything below its object, and whether the pointer reaches it.</summary>
public sealed class CanvasGroup : UiComponent
{
    [SceneField]
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the controls below can be used.</summary>
    [SceneField]
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer hits the group's objects. Otherwise it hits what is behind them.</summary>
    [SceneField]
    public bool TakesHits { get; set; } = true;

    /// <summary>The opacity of a part of a screen, by all groups at and above it; 0 when its canvas is hidden.</summary>
    public static float OpacityOf(SceneObject part)
    {
        var opacity = 1f;
        for (var o = part; o is not null; o = o.Parent)
        {
            if (o.Get<Canvas>() is { IsRunning: false }) return 0;
            if (o.Get<CanvasGroup>() is { IsRunning: true } group) opacity *= group.Alpha;
        }
        return opacity;
    }

    /// <summary>The tween ends without its callback when the group is destroyed.</summary>
    public Tween FadeTo(float end, float seconds) => World.Tweens.To(() => Alpha, alpha => Alpha = alpha, end, seconds).On(this);
}

/// <summary>
/// Hides all parts of its object and its children that lie outside the object's rectangle, also from
/// the pointer. The rectangle must not be rotated.
/// </summary>
public sealed class Mask : UiComponent;

/// <summary>Lets an object that fits its content grow wider than its parent, as the content of a horizontal list does.</summary>
public sealed class Unbounded : UiComponent;
