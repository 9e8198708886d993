/*
 * Sorts the refills by their Type and applies different rules to each sort. Packs are only asked
 * for their price in premium currency. The others are matched with the game's coin, food or
 * materials item, and have to name it first in their Pack and fill a permitted share.
 */
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>A refill names its item, and either fills the storage completely or adds at most 50 % of the storage's limit.</summary>
public sealed class RefillsFillAStorage : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        foreach (var refill in contents.Design.All<ExchangeData>())
        {
            var kind = refill.Text(nameof(ExchangeData.Type));
            if (kind == nameof(ExchangeType.Pack))
            {
                // The pattern accepts exactly one price with an amount above 0, so an empty list
                // and a second price both fail.
                if (refill.Items(nameof(ExchangeData.DiscountPrice)) is not [{ Amount: > 0 } price]
                    || price.Item != game.Text(nameof(GameAreaData.PremiumItem)))
                    yield return refill.Wrong("a pack needs a DiscountPrice in glints.");
                continue;
            }
            // Any other Type gives null, which the next test always reports.
            var item = kind switch
            {
                nameof(ExchangeType.FillCoins) => game.Text(nameof(GameAreaData.CoinItem)),
                nameof(ExchangeType.FillFood) => game.Text(nameof(GameAreaData.FoodItem)),
                nameof(ExchangeType.FillMaterial) => game.Text(nameof(GameAreaData.MaterialsItem)),
                _ => null,
            };
            // Only the first entry is compared; more may follow it.
            if (item is null || refill.Items(nameof(ExchangeData.Pack)) is not [var first, ..] || first.Item != item)
                yield return refill.Wrong($"its Pack has to begin with what {kind ?? "it"} fills.");
            // 1, 50 and 100 pass, while 0, 51 and 99 are reported.
            if (refill.Number(nameof(ExchangeData.FillPercentage)) is not ((>= 1 and <= 50) or 100))
                yield return refill.Wrong("it fills up to 50 %, or 100 %.");
        }
    }
}
