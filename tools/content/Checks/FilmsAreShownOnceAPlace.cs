using Shared.Ads;

namespace Moxa.Content.Checks;

/// <summary>At each place where a film can be watched there is one entry for buyers and one for everybody else.</summary>
public sealed class FilmsAreShownOnceAPlace : ICheck
{
    private static readonly bool[] Payers = [false, true];

    public IEnumerable<Problem> Find(Contents contents) =>
        from place in Enum.GetNames<AdvertisementPlace>()
        from payer in Payers
        let films = contents.Design.All<AdsConfig>().Where(film => (film.Text(nameof(AdsConfig.Placement)) ?? nameof(AdvertisementPlace.CatIndicator)) == place && film.Flag(nameof(AdsConfig.Payer)) == payer).ToList()
        where films.Count != 1 && contents.Design.Game is not null
        select (films.LastOrDefault() ?? contents.Design.Game!).Wrong($"there are {films.Count} films for {place} with Payer {payer}, and there has to be one.");
}
