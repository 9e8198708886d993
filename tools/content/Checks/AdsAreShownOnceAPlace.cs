using Moxa.Content.Source;
using Shared.Ads;

namespace Moxa.Content.Checks;

/// <summary>At each place where an ad can be watched there is one entry for buyers and one for everybody else.</summary>
public sealed class AdsAreShownOnceAPlace : ICheck
{
    private static readonly bool[] _payers = [false, true];

    public IEnumerable<Problem> Find(Contents contents) =>
        from place in Enum.GetNames<AdvertisementPlace>()
        from payer in _payers
        let ads = contents.Design.All<AdsConfig>().Where(ad => PlaceOf(ad) == place && ad.Flag(nameof(AdsConfig.Payer)) == payer).ToList()
        let culprit = ads.LastOrDefault() ?? contents.Design.Game
        where ads.Count != 1 && contents.Design.Game is not null
        select culprit.Wrong($"there are {ads.Count} ads for {place} with Payer {payer}, and there has to be one.");

    private static string PlaceOf(Record ad) => ad.Text(nameof(AdsConfig.Placement)) ?? nameof(AdvertisementPlace.CatIndicator);
}
