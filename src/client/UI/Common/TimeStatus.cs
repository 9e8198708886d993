using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>A time beside the picture of a clock. It is either fixed or read from a function in every frame.</summary>
public sealed class TimeStatus : UiComponent
{
    [SceneField] private Label _timeLabel = null!;
    [SceneField] private bool _hideOnFinish;

    private Func<TimeSpan>? _getTime;
    private TimeLabel _time;

    public void Setup(TimeSpan value, Func<TimeSpan>? getTime = null, bool hideOnFinish = false)
    {
        var isOver = _hideOnFinish && value == TimeSpan.Zero;
        Object.SetActive(!isOver);
        if (isOver) return;
        _time.Show(_timeLabel, value);
        (_getTime, _hideOnFinish) = (getTime, hideOnFinish);
    }

    protected override void OnFrame(float seconds)
    {
        if (_getTime is null || GameManager.Instance is null) return;
        var time = _getTime();
        _time.Show(_timeLabel, time);
        if (_hideOnFinish && time == TimeSpan.Zero) Object.SetActive(false);
    }

    protected override void OnDisabled() => _getTime = null;
}
