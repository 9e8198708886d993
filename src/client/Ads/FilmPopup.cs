using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.Ads;

/// <summary>Advertises the village play for some seconds, in place of a real ad. The player may close the popup early.</summary>
[Popup(nameof(FilmPopup))]
public sealed class FilmPopup : Popup
{
    public const float Duration = 5;

    [SceneField] private Slider _progress = null!;

    /// <summary>The posters in the film, which appear one after the other.</summary>
    [SceneField] private List<CanvasGroup> _posters = [];

    private float _time;

    /// <summary>Whether the film is paused, because the window is minimised.</summary>
    public bool IsPaused { get; set; }

    /// <returns>Whether the film ran to its end.</returns>
    public async Task<bool> Play()
    {
        Open();
        await WaitUntilClosed();
        return _time >= Duration;
    }

    protected override void OnOpen(bool isReopening)
    {
        (_time, IsPaused) = (0, false);
        ShowMoment();
    }

    protected override void OnFrameUpdate()
    {
        if (!IsOpened || IsPaused) return;
        _time += World.Clock.Delta;
        ShowMoment();
        if (_time >= Duration) SimpleClose();
    }

    private void ShowMoment()
    {
        const float FadeTime = 0.25f;
        _progress.Value = _time / Duration;
        // The film has one step more than it has posters, so that all posters can be seen together in the last step.
        var step = Duration / (_posters.Count + 1);
        for (var i = 0; i < _posters.Count; i++) _posters[i].Alpha = Math.Clamp((_time - i * step) / FadeTime, 0, 1);
    }
}
