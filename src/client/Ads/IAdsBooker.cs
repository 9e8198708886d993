using Shared.Ads;
using Shared.GameArea.Items;

namespace Game.Ads;

/// <summary>All that a feature knows of ads: it books a place, and later shows the video that it has booked.</summary>
public interface IAdsBooker
{
    /// <returns>Null while the place has no video to offer.</returns>
    AdsToken? CapturePlace(AdvertisementPlace place);

    /// <returns>What the player got; null when the video wasn't watched to its end, or the token has been used before.</returns>
    Task<IReadOnlyItemArray?> ShowVideo(AdsToken token);
}
