/*
 * Setup takes the starting energy, the maximum and the sprites from a Content, and UpdateEnergy
 * later slides the bar to a new amount. Both go through Show, which moves the slider and then
 * calls Refresh. Refresh derives the number and the fill sprite from the slider and not from the
 * stored energy, so they change along with the bar during an animation.
 */
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Energy as a bar and a number. The bar may change its colour when the energy runs low.</summary>
public sealed class EnergyView : UiComponent
{
    /// <summary>Whether the label says "36 / 48" and not just "36".</summary>
    [SceneField] private bool _showMinMaxValue = true;
    [SceneField] private Slider _slider = null!;
    [SceneField] private Label? _energyLabel;
    [SceneField] private Image? _energyIcon;

    private Content? _content;
    private long _energy;
    private Tween? _animation;

    /// <summary>
    /// The share the bar is heading for, which differs from the slider's value while a tween runs.
    /// It is 0 without content or without a positive maximum.
    /// </summary>
    public float Value => _content is { MaxEnergy: > 0 } ? Math.Clamp((float)_energy / _content.MaxEnergy, 0, 1) : 0;

    public void Setup(Content? content)
    {
        // A tween left running would go on moving the bar after the new content is shown.
        _animation?.Kill();
        _content = content;
        if (content is null) return;
        // Later updates change only this copy; the content keeps its starting energy.
        _energy = content.Enegy;
        if (content.EnergySprite is { } icon) _energyIcon?.Show(icon);
        Show(Value);
    }

    public void UpdateEnergy(long energy, float duration)
    {
        // An unchanged amount returns here, so repeated calls don't restart a running tween.
        if (energy == _energy || _content is null) return;
        _energy = energy;
        _animation?.Kill(complete: true);
        _animation = World.Tweens.To(() => _slider.Value, Show, Value, duration).On(this);
    }

    public void Refresh()
    {
        if (_content is null) return;
        var shown = ((long)Math.Round(_slider.Value * _content.MaxEnergy)).FormatCounterText();
        _energyLabel?.Text = _showMinMaxValue ? $"{shown} / {_content.MaxEnergy.FormatCounterText()}" : shown;
        if (_content.GetSliderSprite(_slider.Value) is { } fill) _slider.Fill?.Object.Get<Image>()?.Sprite = fill;
    }

    private void Show(float value)
    {
        _slider.Value = value;
        Refresh();
    }

    public sealed class Content
    {
        private readonly List<(int Threshold, Sprite? Sprite)> _thresholds = [];

        public bool UseSliderSprites => _thresholds.Count > 0;
        public Sprite? EnergySprite { get; private set; }
        public long Enegy { get; private set; }
        public long MaxEnergy { get; private set; }

        public Content SetEnergy(long energy, long maxEnergy)
        {
            (Enegy, MaxEnergy) = (energy, maxEnergy);
            return this;
        }

        /// <summary>Fills the bar with this sprite while its value is at most this percentage.</summary>
        public Content SetSliderThreshold(int threshold, Sprite? sprite)
        {
            _thresholds.Add((threshold, sprite));
            // Ascending order makes the first match in GetSliderSprite the lowest threshold that
            // fits.
            _thresholds.Sort((a, b) => a.Threshold.CompareTo(b.Threshold));
            return this;
        }

        public Content SetEnergySprite(Sprite? sprite)
        {
            EnergySprite = sprite;
            return this;
        }

        public Sprite? GetSliderSprite(float value)
        {
            // With thresholds 20 and 50, a value of 0.3 becomes 30 and gets the sprite of 50,
            // while 0.6 gets null and the bar keeps its present fill.
            foreach (var (threshold, sprite) in _thresholds) if (value * 100 <= threshold) return sprite;
            return null;
        }
    }
}
