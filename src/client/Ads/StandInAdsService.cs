using Game.UI;
using Game.Utility;

namespace Game.Ads;

/// <summary>Shows a film about the village play in place of an ad, and reports exactly one event for each film.</summary>
public sealed class StandInAdsService : IAdsService
{
    private FilmPopup? _film;

    public event Action<VideoEvent>? VideoReported;

    public bool IsRewardedVideoAvailable => true;

    public void ShowRewardedVideo(string placementName) => Show().HandleErrors();

    public void SetPaused(bool pause) => _film?.IsPaused = pause;

    private async Task Show()
    {
        var result = VideoEvent.ShowFailed;
        try
        {
            _film = await UIManager.Layers.Overlay.GetPopup<FilmPopup>();
            result = await _film.Play() ? VideoEvent.Rewarded : VideoEvent.Closed;
        }
        finally
        {
            _film = null;
            VideoReported?.Invoke(result);
        }
    }
}
