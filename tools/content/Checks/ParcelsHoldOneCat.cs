using Shared.GameArea.Items;
using Shared.IAP;

namespace Moxa.Content.Checks;

/// <summary>
/// A pack for a cat contains exactly one kind of token, because the shop shows the cat that the token belongs to. Other packs contain no
/// tokens.
/// </summary>
public sealed class ParcelsHoldOneCat : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var pack in contents.Design.All<IAPData>())
        {
            var items = pack.Items(nameof(IAPData.Items));
            var tokens = items.Count(item => contents.Design.Find(item.Item).Is(ItemCategory.Token));
            var isParcel = pack.Text(nameof(IAPData.ModelType)) is nameof(ModelType.StarterPack) or nameof(ModelType.RegularPack);
            if (tokens != (isParcel ? 1 : 0) || items.Count == 0)
                yield return pack.Wrong(isParcel ? "a parcel holds the tokens of exactly one cat." : "it holds items, and no tokens.");
            if (pack.Number(nameof(IAPData.Discount)) is < 0 or >= 100) yield return pack.Wrong("its Discount has to be below 100.");
        }
    }
}
