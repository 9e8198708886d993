namespace Game.Ads;

/// <summary>What a service says of the video that it was asked to show.</summary>
public enum VideoEvent { Closed, Ended, Rewarded, ShowFailed }

/// <summary>Where rewarded videos come from.</summary>
public interface IAdsService
{
    event Action<VideoEvent>? VideoReported;

    bool IsRewardedVideoAvailable { get; }

    void ShowRewardedVideo(string placementName);
    void SetPaused(bool pause);
}
