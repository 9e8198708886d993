using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Turns its object like the needle of a gauge, following the value of the slider that contains the object.</summary>
public sealed class UIFxSlider : UiComponent
{
    [SceneField] private int _minAngle = -75;
    [SceneField] private int _maxAngle = 75;

    private Slider _slider = null!;

    protected override void OnCreated() => _slider = Object.InParents<Slider>()!;

    protected override void OnFrame(float seconds) =>
        Transform.LocalEuler = Transform.LocalEuler with { Z = Math.Clamp(_slider.NormalizedValue * 180 - 90, _minAngle, _maxAngle) };
}
