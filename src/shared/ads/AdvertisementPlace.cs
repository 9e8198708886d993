/*
 * Names the spots that AdsReward matches against AdsConfig to find a reward.
 */
namespace Shared.Ads;

public enum AdvertisementPlace
{
    CatIndicator = 0,
    ThRestoreEnergy = 1,
}
