using Shared.IAP;

namespace Moxa.Content.Checks;

/// <summary>
/// The game uses a pack's Amount to offer a large enough pack to a player who is short of premium currency, so the number has to be true.
/// </summary>
public sealed class PacksSayTheirAmount : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var pack in contents.Design.All<IAPData>())
        {
            if (pack.Text(nameof(IAPData.ModelType)) != nameof(ModelType.PremiumPack)) continue;
            if (pack.Items(nameof(IAPData.Items)) is not [var (_, brought), ..]) continue;
            var amount = pack.Number(nameof(IAPData.Amount));
            var isOnSale = pack.Number(nameof(IAPData.Discount)) > 0;
            if (isOnSale ? amount <= 0 || amount > brought : amount != brought)
                yield return pack.Wrong($"its Amount has to be the {brought} that it brings, or with a discount a part of them.");
        }
    }
}
