/*
 * Holds at most one pending video, as a task source. ShowAds creates it and starts the service,
 * and the next event from the service takes it out and completes the caller's task. Events arrive
 * only between OnInitialize and OnRelease.
 */
using Game.Managers;
using Shared.Ads;
using Shared.Platform.Logger;

namespace Game.Ads;

/// <summary>Turns the events of an ad service into one answer for each video: watched or not.</summary>
public sealed class AdsManager(IAdsService service) : ManagerBase, IAdsEngine
{
    private TaskCompletionSource<bool>? _currentState;

    public bool VideoAvailable => _currentState is null && service.IsRewardedVideoAvailable;

    public Task<bool> ShowAds(AdvertisementPlace place)
    {
        if (!VideoAvailable) return Task.FromResult(false);
        // Set before the service is called, because its event may come within that call and clear
        // the field; the local still holds the task.
        var state = _currentState = new();
        service.ShowRewardedVideo(place switch
        {
            AdvertisementPlace.CatIndicator => "Cat_Games",
            AdvertisementPlace.ThRestoreEnergy => "Energy_Restore",
            _ => "DefaultRewardedVideo",
        });
        return state.Task;
    }

    public void HandleApplicationPause(bool pause)
    {
        try { service.SetPaused(pause); }
        catch (Exception e) { Log.Error(e); }
    }

    protected override void OnInitialize() => service.VideoReported += HandleVideoEvent;
    protected override void OnRelease() => service.VideoReported -= HandleVideoEvent;
    protected override void OnPause(bool hasPause) => HandleApplicationPause(hasPause);

    private void HandleVideoEvent(VideoEvent videoEvent)
    {
        var isWatched = videoEvent is VideoEvent.Ended or VideoEvent.Rewarded;
        // Empties the field before completing the task, so a continuation that runs at once no
        // longer finds this video pending.
        if (Interlocked.Exchange(ref _currentState, null) is { } state) state.SetResult(isWatched);
        else Log.Error("Ads callback without request!");
    }
}
