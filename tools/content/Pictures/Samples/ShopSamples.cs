/*
 * Puts purchases on sale in the town's PurchaseManager and shows them. Premium and Pack stock
 * everything that isn't a pack and then open their popup. Default and Sale open nothing
 * themselves: they only change what the manager offers.
 */
using System.Reflection;
using Game.Managers;
using Game.UI.Shop;
using Shared.IAP;

namespace Moxa.Content.Pictures.Samples;

internal static class ShopSamples
{
    private static PurchaseManager Shop => GameManager.GameArea.PurchaseManager;

    [Sample<ShopPopup>]
    private static async Task Buildings() => await ShopPopup.TryOpen(ShopPopup.Page.Buildings);

    [Sample<ShopPopup>]
    private static async Task Premium()
    {
        StockPremiumPacks();
        await ShopPopup.TryOpen(ShopPopup.Page.Premium);
    }

    [Sample<BuyPremiumPopup>]
    private static async Task Pack()
    {
        StockPremiumPacks();
        // Asks for 100 more than the town owns, so with 30 in stock the popup is opened for 130.
        await BuyPremiumPopup.TryOpen(new(GameManager.GameArea.CurrentPremium.Amount + 100, funcBuy: null, funcCancel: null));
    }

    /// <summary>Puts the pack on sale directly, because the shop doesn't offer it on most days.</summary>
    [Sample<StarterPackPopup>(NeedsOwnTown = true, Days = 4)]
    private static Task Default()
    {
        var pack = Shop.IapPackModels.First();
        // The field is private and found by its name, so renaming it would make this fail only
        // when the sample runs.
        typeof(PurchaseManager).GetField("_packs", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(Shop,
            new List<IAPData> { pack });
        Shop.SetItems([Item(pack)]);
        return Task.CompletedTask;
    }

    /// <summary>Gives the pack a discount, which no pack of the design data has.</summary>
    [Sample<StarterPackPopup>(NeedsOwnTown = true, Days = 4)]
    private static Task Sale()
    {
        // Has to come before Default, which takes the same first pack and puts it on sale.
        typeof(IAPData).GetProperty(nameof(IAPData.Discount))!.SetValue(Shop.IapPackModels.First(), 40);
        return Default();
    }

    private static void StockPremiumPacks() => Shop.SetItems(Shop.IapModels.Except(Shop.IapPackModels).Select(Item));

    private static IapItem Item(IAPData pack) =>
        new() { Model = pack, Enable = true, IsoCurrencyCode = "USD", LocalizedPrice = pack.Price };
}
