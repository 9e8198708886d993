using Shared.GameArea.Offers;

namespace Moxa.Content.Checks;

/// <summary>There are more offers than a day shows. Otherwise every day would look the same.</summary>
public sealed class OffersAreEnough : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var offer in contents.Design.All<OfferData>().Where(offer => offer.Number(nameof(OfferData.Weight)) < 1))
            yield return offer.Wrong("its Weight has to be above 0.");
        foreach (var day in contents.Design.All<OffersConfigModel>())
        {
            var offers = day.Many("_offerModels");
            // Discounts and regular offers are drawn independently, so a cat that has both could appear twice on a day.
            foreach (var same in offers.GroupBy(offer => offer.Text(nameof(OfferData.CatModel))).Where(same => same.Count() > 1))
                yield return same.Last().Wrong($"{same.Key} has another offer, and a day could show both.");
            var discounts = day.Number(nameof(OffersConfigModel.ReservedForDiscount));
            var regular = day.Number(nameof(OffersConfigModel.Amount)) - discounts;
            foreach (var (type, shown) in new[] { (OfferType.Discount, discounts), (OfferType.Regular, regular) })
                if (offers.Count(offer => offer.Text(nameof(OfferData.Type)) == type.ToString()) <= shown)
                    yield return day.Wrong($"a day shows {shown} offers of the type {type}, and there have to be more to choose from.");
        }
    }
}
