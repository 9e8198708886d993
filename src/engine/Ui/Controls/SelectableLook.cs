using System.Numerics;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>
/// Changes a part of a <see cref="UiSelectable"/> with the button's state. In the screen's file, give it <c>ref="Looks"</c>.
/// </summary>
public abstract class SelectableLook : UiComponent
{
    public abstract void SetState(SelectableState state);
}

/// <summary>
/// Gives the image on its object a sprite and a colour for each state. A state without a sprite keeps the one that is there.
/// </summary>
public class UiAnimationImage : SelectableLook
{
    private SelectableState _state;

    [SceneField] public Sprite? NormalSprite { get; set; }
    [SceneField] public Sprite? PressedSprite { get; set; }
    [SceneField] public Sprite? DisabledSprite { get; set; }
    [SceneField] public Sprite? ToggleSprite { get; set; }
    [SceneField] public Color NormalColor { get; set; } = Color.White;
    [SceneField] public Color PressedColor { get; set; } = Color.White;
    [SceneField] public Color DisabledColor { get; set; } = Color.White;
    [SceneField] public Color ToggleColor { get; set; } = Color.White;

    public Image ControlledImage => Object.Get<Image>() ?? throw new InvalidOperationException($"{Object.Name} has no image to change.");

    public void SetNormalSprite(Sprite sprite)
    {
        NormalSprite = sprite;
        if (_state == SelectableState.Normal) ControlledImage.Sprite = sprite;
    }

    public override void SetState(SelectableState state)
    {
        _state = state;
        var (sprite, color) = state switch
        {
            SelectableState.Pressed => (PressedSprite, PressedColor),
            SelectableState.Disabled => (DisabledSprite, DisabledColor),
            SelectableState.Toggled => (ToggleSprite, ToggleColor),
            _ => (NormalSprite, NormalColor),
        };
        ControlledImage.Sprite = sprite ?? ControlledImage.Sprite;
        ControlledImage.Color = color;
    }
}

/// <summary>Lets its rectangle grow while the control is pressed or on.</summary>
public sealed class UiSelectableScale : SelectableLook
{
    private Vector2? _defaultSize;
    private Tween? _growing;

    /// <summary>The factors for width and height while the control is pressed or on.</summary>
    [SceneField] public Vector2 Growth { get; set; } = Vector2.One;
    [SceneField] public float ScaleTime { get; set; } = 0.25f;

    public override void SetState(SelectableState state)
    {
        // A size in the middle of its tween must not be taken for the default size.
        _growing?.Kill(complete: true);
        var isLarge = state is SelectableState.Pressed or SelectableState.Toggled;
        if (isLarge == _defaultSize.HasValue) return;
        var size = _defaultSize ?? Rect.Size * Growth;
        _defaultSize = isLarge ? Rect.Size : null;
        _growing = World.Tweens.To(() => Rect.Size, Rect.SetSize, size, ScaleTime).On(this);
    }
}
