/*
 * Offers one errand from level 10 on, a purchase on the shop's premium page, and stops offering it
 * once a purchase has gone through.
 */
using Game.UI.Shop;
using Game.UI.Shop.ShopElements;
using Shared.IAP;

namespace PlaythroughTests.Habits;

/// <summary>Buys one pack for money, when the town has grown.</summary>
public sealed class BuysOnePack(ClickingPlayer player) : Habit(player)
{
    private const int Level = 10;

    private bool _hasBought;

    public override Errand? Choose() => _hasBought || Area.CurrentLevelData.Level < Level ? null : new("buy a pack", Buy);

    private bool Buy()
    {
        // Recording has to start before the clicks, because the wait below counts the purchase
        // commands.
        var grants = Town.RecordCommands<PurchaseManager.NotifyPurchase>();
        if (!OpenShop(ShopPopup.Page.Premium) || !Hand.Click<PremiumView>(_ => true, "BtnBuy")) return false;
        if (!Hand.Click("store.practice.take")) return false;
        Town.Until(() => grants.Count > 0);
        return _hasBought = true;
    }
}
