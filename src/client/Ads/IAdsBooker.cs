using Shared.Ads;
using Shared.GameArea.Items;

namespace Game.Ads;

/// <summary>Offers videos to the features of the game: a feature first books a video for a place, and shows the video later.</summary>
public interface IAdsBooker
{
    /// <returns>Null while the place has no video to offer.</returns>
    AdsToken? CapturePlace(AdvertisementPlace place);

    /// <returns>The items that the player got; null when the video wasn't watched to its end, or the token has been used before.</returns>
    Task<IReadOnlyItemArray?> ShowVideo(AdsToken token);
}
