namespace Game.Ads;

/// <summary>How a video ended, as the ad service reports it.</summary>
public enum VideoEvent { Closed, Ended, Rewarded, ShowFailed }

/// <summary>A service that shows video ads, which players are rewarded for watching.</summary>
public interface IAdsService
{
    event Action<VideoEvent>? VideoReported;

    bool IsRewardedVideoAvailable { get; }

    void ShowRewardedVideo(string placementName);
    void SetPaused(bool pause);
}
