using Shared.Ads;

namespace Game.Ads;

/// <summary>Shows one video at a time.</summary>
public interface IAdsEngine
{
    bool VideoAvailable { get; }

    /// <returns>Whether the video was watched to its end.</returns>
    Task<bool> ShowAds(AdvertisementPlace place);
}
