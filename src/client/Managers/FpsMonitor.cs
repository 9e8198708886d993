using System.Numerics;
using Game.Rendering;
using Moxa.Engine;

namespace Game.Managers;

/// <summary>Measures the frame rate, and lowers the graphics quality if the rate stays too low.</summary>
public sealed class FpsMonitor : Component
{
    /// <summary>The average is taken over this many frames, rounded up to a power of two.</summary>
    public const int AverageSamples = 200;

    private const int ResetPeriod = 10;
    private const int WarningsToAct = 10;

    private readonly float[] _samples = new float[BitOperations.RoundUpToPowerOf2(AverageSamples)];
    private int _next;
    private int _count;
    private float _sinceMinReset, _sinceMaxReset, _warningTimer;
    private int _warnings;
    private bool _isPaused;

    /// <summary>Whether the player has chosen high quality in this run. If so, a low frame rate doesn't lower the quality.</summary>
    public static bool UserForcedHighQualityGraphics { get; set; }

    public float CurrentFps { get; private set; }
    public float AvgFps { get; private set; }

    /// <summary>The lowest and the highest frame rate of the last seconds.</summary>
    public float MinFps { get; private set; }
    public float MaxFps { get; private set; }

    protected override void OnPaused(bool paused) => _isPaused = paused;

    protected override void OnFrame(float seconds)
    {
        // A minimised window gets few frames on purpose: they say nothing about the machine.
        if (_isPaused) return;
        seconds = World.Clock.UnscaledDelta;        // The parameter is capped, but a frame that hangs has to count in full.
        CurrentFps = 1 / seconds;
        _samples[_next] = CurrentFps;
        _next = (_next + 1) % _samples.Length;
        _count = Math.Min(_count + 1, _samples.Length);
        var sum = 0f;
        for (var i = 0; i < _count; i++) sum += _samples[i];
        AvgFps = sum / _count;

        _sinceMinReset += seconds;
        _sinceMaxReset += seconds;
        if (_sinceMinReset > ResetPeriod || MinFps <= 0 || CurrentFps < MinFps) (MinFps, _sinceMinReset) = (CurrentFps, 0);
        if (_sinceMaxReset > ResetPeriod || MaxFps <= 0 || CurrentFps > MaxFps) (MaxFps, _sinceMaxReset) = (CurrentFps, 0);

        if (!UserForcedHighQualityGraphics && (_warningTimer += seconds) > 1) Check();
    }

    private void Check()
    {
        _warningTimer = 0;
        _warnings = AvgFps < SetQualitySettings.LowQualityGraphicsThreshold ? _warnings + 1 : 0;
        if (_warnings < WarningsToAct) return;
        _warnings = 0;
        if (SetQualitySettings.IsHighQuality) SetQualitySettings.SetQuality(false);
    }
}
