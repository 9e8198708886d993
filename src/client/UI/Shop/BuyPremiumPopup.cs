using Game.Managers;

namespace Game.UI.Shop;

/// <summary>Offers a pack of premium currency to a player who is short of it.</summary>
[Popup(nameof(BuyPremiumPopup))]
public sealed class BuyPremiumPopup : Popup
{
    /// <param name="Premium">The whole price of what the player wants.</param>
    public sealed record Content(long Premium, Func<Task>? FuncBuy, Func<Task>? FuncCancel);

    public static async Task<BuyPremiumPopup> TryOpen(Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuyPremiumPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
