using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>Changes the material that draws the rim of a highlight.</summary>
public interface IProjectorMaskEffect
{
    void Update(float deltaTime);
    void ApplyEffect(Material material);
}

/// <summary>Keeps the rim in one colour for a while, and then blends it to another and back, again and again.</summary>
public sealed class BlinkEffect : IProjectorMaskEffect
{
    private static readonly ShaderProperty _maskColor = new("_MaskColor");

    private readonly Settings _settings;
    private CycleAnimationIndex _cycleAnimationIndex;
    /// <summary>Seconds until the next phase of the animation.</summary>
    private float _timer;
    private Color _currentMaskColor;

    public BlinkEffect(Settings settings)
    {
        _settings = settings;
        Reset();
    }

    public enum CycleAnimationIndex : byte { TurnOff, Rise, FallOff, Count }

    public void Reset() =>
        (_cycleAnimationIndex, _timer, _currentMaskColor) = (CycleAnimationIndex.TurnOff, _settings.DurationPauseInS, _settings.MaskColor);

    public void Update(float deltaTime)
    {
        var left = Math.Clamp(_timer / _settings.DurationBlinkInS, 0, 1);
        var risen = _cycleAnimationIndex switch { CycleAnimationIndex.Rise => 1 - left, CycleAnimationIndex.FallOff => left, _ => 0 };
        _currentMaskColor = Color.Lerp(_settings.MaskColor, _settings.HighlightMaskColor, risen);
        if ((_timer -= deltaTime) > 0) return;
        if (++_cycleAnimationIndex == CycleAnimationIndex.Count) _cycleAnimationIndex = CycleAnimationIndex.TurnOff;
        _timer += _cycleAnimationIndex == CycleAnimationIndex.TurnOff ? _settings.DurationPauseInS : _settings.DurationBlinkInS;
    }

    public void ApplyEffect(Material material) => material.Set(_maskColor, _currentMaskColor);

    /// <param name="BlinkMaskFrequencyInS">Cycles a second.</param>
    /// <param name="BlinkPauseInPercent">The part of a cycle without a change, from 0 to 1.</param>
    public sealed record Settings(
        Color MaskColor, Color HighlightMaskColor, float BlinkMaskFrequencyInS = 2, float BlinkPauseInPercent = 0.7f)
    {
        public float DurationBlinkInS => (1 - BlinkPauseInPercent) / BlinkMaskFrequencyInS / 2;
        public float DurationPauseInS => BlinkPauseInPercent / BlinkMaskFrequencyInS;
    }
}
