using Game.Localization;
using Game.Utility;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Writes a time into a label in every frame, but makes a new text only for a new second.</summary>
public struct TimeLabel
{
    private (long Seconds, string? Language)? _shown;

    public void Show(Label label, TimeSpan time)
    {
        var now = ((long)time.TotalSeconds, LocalizationManager.CurrentLanguage);
        if (_shown == now) return;
        _shown = now;
        label.Text = time.ToUserFrendlyString();
    }
}
