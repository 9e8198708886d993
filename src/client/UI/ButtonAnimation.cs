using System.Numerics;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>
/// Animates the control on the same object: switches its images and scales its parts. A press shows only after a moment, and not at
/// all if it turns out to be the start of a drag.
/// </summary>
public sealed class ButtonAnimation : UiComponent, IPointerDown
{
    private const float PressDelayTime = 0.03f, MoveDelta = 10;

    private SelectableState? _shown;
    private Vector2 _positionOnPointerDown;
    private double _nextPressTime;
    private bool? _isPressMoved;

    [SceneField] public List<ImageAnimation> ImgAnimations { get; set; } = [];
    [SceneField] public List<TextAnimation> TxtAnimations { get; set; } = [];
    [SceneField] public List<SceneObject> ScalesObjects { get; set; } = [];
    [SceneField] public float Scale { get; set; } = 1;

    /// <summary>When the control is toggled on, it moves in front of its siblings.</summary>
    [SceneField] public bool SetAsLastSiblingProp { get; set; }

    public void ForceUpdate() => _shown = null;

    public void PointerDown(PointerEvent e) =>
        (_positionOnPointerDown, _nextPressTime, _isPressMoved) = (e.Position, World.Clock.Time + PressDelayTime, null);

    protected override void OnDisabled() => Show(SelectableState.Normal);

    protected override void OnFrame(float seconds)
    {
        var state = Object.Get<Selectable>()!.State.ToSelectableState();
        if (state != SelectableState.Pressed || IsPressShown()) Show(state);
    }

    private bool IsPressShown()
    {
        if (World.Clock.Time < _nextPressTime) return false;
        _isPressMoved ??= Vector2.Distance(World.Input.Pointer, _positionOnPointerDown) >= MoveDelta;
        return _isPressMoved == false;
    }

    private void Show(SelectableState state)
    {
        if (state == _shown) return;
        _shown = state;
        foreach (var image in ImgAnimations) image.SetState(state);
        foreach (var text in TxtAnimations) text.SetState(state);
        var scale = state == SelectableState.Pressed ? Scale : 1;
        foreach (var scaled in ScalesObjects) scaled.Transform.LocalScale = new(scale, scale, 1);
        if (state == SelectableState.Pressed) Object.Get<ParticlePlay>()?.Particle_Play();
        if (state == SelectableState.Toggled && SetAsLastSiblingProp) Transform.SetAsLastSibling();
    }
}

/// <summary>An image that a <see cref="ButtonAnimation"/> switches.</summary>
public sealed class ImageAnimation : UiAnimationImage
{
    public void SetImages(Sprite normal, Sprite? pressed, Sprite? disabled, Sprite? toggle)
    {
        (PressedSprite, DisabledSprite, ToggleSprite) = (pressed, disabled, toggle);
        SetNormalSprite(normal);
    }

    protected override void OnDisabled() => SetState(SelectableState.Normal);
}

/// <summary>Stores the state of its control, but doesn't change the look of the text.</summary>
public sealed class TextAnimation : SelectableLook
{
    public SelectableState State { get; private set; }

    public override void SetState(SelectableState state) => State = state;

    protected override void OnDisabled() => State = SelectableState.Normal;
}
