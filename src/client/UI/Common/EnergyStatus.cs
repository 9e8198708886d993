/*
 * Setup with two numbers shows the panel, drops a running tween and stores the energy and its
 * maximum; Animate then slides the bar to a new share of that maximum while MoveBar keeps the
 * label in step. Call that Setup before Animate, because the overload for a cat's status writes
 * the widgets directly and leaves the stored numbers alone.
 */
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>The energy of a cat or a team as a bar that reads "36 / 48".</summary>
public sealed class EnergyStatus : UiPanel<Popup>
{
    [SceneField] private Slider _energySlider = null!;
    [SceneField] private Label _energyLabel = null!;

    private int _maxEnergy, _currentEnergy;
    private Tween? _animation;

    public void Setup(int energy, int maxEnergy)
    {
        Show();
        _animation?.Kill();
        (_currentEnergy, _maxEnergy) = (energy, maxEnergy);
        _energySlider.Value = Share(energy);
        Write(energy, maxEnergy);
    }

    public void Setup(CatStatus.Content content)
    {
        _energySlider.Value = content.EnergyProcess;
        Write(content.EnergyCurrent, content.EnergyTotal);
    }

    public void Animate(int energy, float duration)
    {
        _animation?.Kill(complete: true);
        _animation = World.Tweens.To(() => _energySlider.Value, MoveBar, Share(energy), duration).On(this);
    }

    private float Share(int energy) => _maxEnergy > 0 ? Math.Clamp((float)energy / _maxEnergy, 0, 1) : 0;

    private void MoveBar(float value)
    {
        _energySlider.Value = value;
        // With a maximum of 48, a bar at 0.75 gives 36. The label is rewritten only when this
        // whole number changes.
        var energy = (int)MathF.Round(value * _maxEnergy);
        if (energy != _currentEnergy) Write(_currentEnergy = energy, _maxEnergy);
    }

    private void Write(long energy, long maxEnergy) =>
        _energyLabel.Text = $"{energy.FormatCounterText()} / {maxEnergy.FormatCounterText()}";
}
