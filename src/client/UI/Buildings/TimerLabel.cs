using Game.UI.Common;
using Moxa.Engine.Ui;
using Shared.GameArea;

namespace Game.UI.Buildings;

/// <summary>Shows a timer's remaining time on the label of the same object. It builds a new text only when a number changes.</summary>
public sealed class TimerLabel : UiComponent
{
    private GameAreaTimer? _timer;
    private Label _label = null!;
    private TimeLabel _text;

    public void Setup(GameAreaTimer timer)
    {
        (_timer, _label) = (timer, Object.Get<Label>()!);
        Refresh();
    }

    protected override void OnFrame(float seconds) => Refresh();

    private void Refresh()
    {
        if (_timer is null) return;
        // The text rounds up to the second, and leaves the seconds out from one hour on.
        var seconds = _timer.RemainingTime > TimeSpan.Zero ? (long)_timer.RemainingTime.TotalSeconds + 1 : 0;
        if (seconds >= TimeSpan.SecondsPerHour) seconds -= seconds % TimeSpan.SecondsPerMinute;
        _text.Show(_label, TimeSpan.FromSeconds(seconds));
    }
}
