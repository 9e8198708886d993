using Shared.Ads;
using Shared.GameArea.Items;

namespace Game.Ads;

/// <summary>Offers videos to features of the game: a feature first books a video for its ad placement, and shows it later.</summary>
public interface IAdsBooker
{
    /// <returns>Null while this ad placement has no video to offer.</returns>
    AdsToken? CapturePlace(AdvertisementPlace place);

    /// <returns>The items that the player got; null when the video wasn't watched to its end, or the token has been used before.</returns>
    Task<IReadOnlyItemArray?> ShowVideo(AdsToken token);
}
