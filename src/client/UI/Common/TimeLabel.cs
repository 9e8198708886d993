using Game.Localization;
using Game.Utility;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Shows a running time on a label. It builds a new text only when the second changes or, from an hour on, the minute.</summary>
public struct TimeLabel
{
    private (long Seconds, string? Language)? _shown;

    public void Show(Label label, TimeSpan time)
    {
        var seconds = (long)time.TotalSeconds - (time.TotalHours >= 1 ? time.Seconds : 0);
        var now = (seconds, LocalizationManager.CurrentLanguage);
        if (_shown == now) return;
        _shown = now;
        label.Text = time.ToUserFrendlyString();
    }
}
