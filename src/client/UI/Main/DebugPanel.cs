/*
 * Counts frames and adds up their time until a window of 1 / _updateRate seconds is over, then
 * shows the rate and the frame time of that window and starts a new one. The minimum, maximum and
 * average come from an FpsMonitor instead, and without one their labels stay as they are.
 */
using System.Globalization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>The frame rate, for developers.</summary>
public sealed class DebugPanel : UiPanel<HudPanel>
{
    private const string FpsFormat = "0.0fps", MsFormat = "0.0ms";

    [SceneField] private Color _criticalColor = Color.White;
    [SceneField] private Color _cautionColor = Color.White;
    [SceneField] private Color _goodColor = Color.White;
    [SceneField] private int _criticalThreshold = 14;
    [SceneField] private int _cautionThreshold = 24;

    /// <summary>Refreshes per second.</summary>
    [SceneField] private int _updateRate = 4;
    [SceneField] private Label _fpsText = null!;
    [SceneField] private Label _msText = null!;
    [SceneField] private Label _avgFpsText = null!;
    [SceneField] private Label _minFpsText = null!;
    [SceneField] private Label _maxFpsText = null!;

    private FpsMonitor? _monitor;
    private int _frameCount;
    private float _deltaTime;

    public override void OnFrameUpdate()
    {
        _frameCount++;
        _deltaTime += World.Clock.UnscaledDelta;
        // At 4 refreshes and 17 ms a frame, the 15th frame passes 0.25 s: 15 / 0.255 shows 59.0fps
        // and 17.0ms.
        if (_deltaTime <= 1f / _updateRate) return;
        _fpsText.Text = MathF.Round(_frameCount / _deltaTime).ToString(FpsFormat, CultureInfo.InvariantCulture);
        _msText.Text = (_deltaTime / _frameCount * 1000).ToString(MsFormat, CultureInfo.InvariantCulture);
        (_frameCount, _deltaTime) = (0, 0);
        if (_monitor is null) return;
        ShowRate(_minFpsText, _monitor.MinFps);
        ShowRate(_maxFpsText, _monitor.MaxFps);
        ShowRate(_avgFpsText, _monitor.AvgFps);
    }

    protected override void OnCreated() => _monitor = GameManager.Instance.Object.InChildren<FpsMonitor>();

    private void ShowRate(Label label, float fps)
    {
        var rate = (int)MathF.Round(fps);
        label.Text = $"{rate}";
        // Both thresholds belong to the worse colour: with 14 and 24, a rate of 25 is good, 24 is
        // caution and 14 is critical.
        label.Color = rate > _cautionThreshold ? _goodColor : rate > _criticalThreshold ? _cautionColor : _criticalColor;
    }
}
