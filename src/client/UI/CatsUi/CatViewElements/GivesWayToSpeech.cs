using Game.UI.ScenarioPopups;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>Fades out while a speech bubble takes every click, so that the bubble's button is the only one.</summary>
public sealed class GivesWayToSpeech : UiComponent
{
    /// <summary>Seconds. The delay bridges the frames between two bubbles.</summary>
    private const float FadeTime = 0.2f, ReturnDelay = 0.3f;

    private float _hiddenFor;

    protected override void OnFrame(float seconds)
    {
        _hiddenFor = IsSomebodySpeaking() ? ReturnDelay : _hiddenFor - seconds;
        var group = Object.Get<CanvasGroup>()!;
        group.Alpha = Motion.MoveTowards(group.Alpha, _hiddenFor > 0 ? 0 : 1, seconds / FadeTime);
    }

    private bool IsSomebodySpeaking()
    {
        foreach (var speech in World.Active<SpeechPopup>())
            if (speech is { IsOpened: true, TakesAllClicks: true }) return true;
        return false;
    }
}
