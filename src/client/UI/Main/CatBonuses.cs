using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Utilities;
using Util;

namespace Game.UI.Main;

/// <summary>
/// Finds the cats that helped with a reward, and the share of each. This is only for display: the player has the reward already.
/// </summary>
public static class CatBonuses
{
    public readonly record struct Share(Cat Cat, Item Item, long Amount);

    /// <summary>The cats of a profession whose bonus is above 0.</summary>
    public static List<Cat> Helpers(GameAreaState area, ProfessionType profession) =>
        [.. area.Cats.GetCats(profession).Where(cat => cat.Level.GetCityBonus() > 0)];

    public static List<Share> Of(GameAreaState area, IEnumerable<ItemAmount> bonuses)
    {
        var entries = bonuses.Distinct().ToList();
        return
        [
            .. OneCatEach(entries, ItemCategory.Token, Helpers(area, ProfessionType.Trickster)),
            .. OneCatEach(entries, ItemCategory.Things, Helpers(area, ProfessionType.Storekeeper)),
            .. entries.SelectMany(entry => OfCurrency(area, entry)),
        ];
    }

    /// <summary>
    /// What each helper adds to a factory's yield. Together, the shares may exceed the yield, because each is computed from all of it.
    /// </summary>
    public static IEnumerable<long> ExtractionShares(long amount, long incomePerHour, IEnumerable<int> cityBonuses)
    {
        var remaining = amount;
        foreach (var bonus in cityBonuses.TakeWhile(_ => remaining != 0))
        {
            var share = incomePerHour == 0 ? 1 : Math.Max(1, amount * bonus / incomePerHour);
            remaining -= share;
            yield return share;
        }
    }

    private static IEnumerable<Share> OneCatEach(List<ItemAmount> entries, ItemCategory category, List<Cat> cats)
    {
        foreach (var entry in entries.Where(entry => entry.Item?.ItemCategory == category).Take(cats.Count))
        {
            var finder = cats.RandomWeighted(cat => cat.Level.GetCityBonus(), Luck.Dice.Next());
            cats.Remove(finder);
            yield return new(finder, entry.Item!, entry.Amount);
        }
    }

    private static IEnumerable<Share> OfCurrency(GameAreaState area, ItemAmount entry)
    {
        var (config, item) = (area.Config, entry.Item!);
        return item == config.CoinItem ? Flat(ProfessionType.Treasurer)
            : item == config.PremiumItem ? Flat(ProfessionType.Mayor)
            : item == config.MaterialsItem ? Extracted(ProfessionType.Handycat, area.Buildings.MaterialFactory)
            : item == config.FoodItem ? Extracted(ProfessionType.Baker, area.Buildings.FoodFactory)
            : [];

        // Limits the sum of the shares to the amount that the player received: the storage may have had no room for the rest.
        IEnumerable<Share> Flat(ProfessionType profession)
        {
            var remaining = entry.Amount;
            foreach (var cat in Helpers(area, profession).TakeWhile(_ => remaining > 0))
            {
                var share = Math.Min(remaining, cat.Level.GetCityBonus());
                remaining -= share;
                yield return new(cat, item, share);
            }
        }

        IEnumerable<Share> Extracted(ProfessionType profession, Building? factory)
        {
            if (factory?.Specialization is not SpecializationExtraction extraction) return [];
            var cats = Helpers(area, profession);
            var shares = ExtractionShares(entry.Amount, extraction.IncomePerHour, cats.Select(cat => cat.Level.GetCityBonus()));
            return cats.Zip(shares, (cat, share) => new Share(cat, item, share));
        }
    }
}
