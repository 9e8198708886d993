using Moxa.Engine.Space;
using Util;

namespace Game.Gameboard;

/// <summary>A value that rests, sways to one side and the other, and rests again.</summary>
/// <param name="phaseValues">
/// First the value at rest, and then the steps that follow the first sway, as multiples of that sway: if the value has swayed by 3, a step
/// of -2 moves it by -6.
/// </param>
public sealed class ModifyValue(Modifications modifications, params float[] phaseValues)
{
    private bool _active;
    private int _phase;
    private float _cooldownTimer, _normalizedTimer;
    private float _minPhaseValue, _maxPhaseValue, _maxValue;

    /// <summary>Advances the value by some seconds.</summary>
    public void Evaluate(float seconds, ref float value)
    {
        if (!modifications.IsActive) return;
        if (_active) Sway(seconds, ref value);
        else Rest(seconds);
    }

    private void Rest(float seconds)
    {
        if (_cooldownTimer == 0)
        {
            _cooldownTimer = Luck.Dice.NextSingle() * modifications.MaxCooldownPeriod;
            // Without a rest the next sway starts immediately.
            if (_cooldownTimer > 0) return;
        }
        _cooldownTimer = MathF.Max(_cooldownTimer - seconds, 0);
        if (_cooldownTimer > 0) return;
        _maxValue = Luck.Between(modifications.MinValue, modifications.MaxValue);
        if (Luck.Dice.NextSingle() <= 0.5f) _maxValue = -_maxValue;
        (_active, _phase, _normalizedTimer) = (true, 0, 0);
        (_minPhaseValue, _maxPhaseValue) = (phaseValues[0], _maxValue);
    }

    private void Sway(float seconds, ref float value)
    {
        _normalizedTimer += seconds / (modifications.PhaseDuration * MathF.Max(MathF.Abs(phaseValues[_phase]), 1));
        if (_minPhaseValue != _maxPhaseValue) value = Motion.SmoothStep(_minPhaseValue, _maxPhaseValue, MathF.Min(_normalizedTimer, 1));
        if (_normalizedTimer < 1) return;
        _normalizedTimer = 0;
        value = _minPhaseValue = _maxPhaseValue;
        if (++_phase < phaseValues.Length)
        {
            _maxPhaseValue += _maxValue * phaseValues[_phase];
            return;
        }
        _active = false;
        value = phaseValues[0];
    }
}
