using Game.Managers;
using Shared.GameArea.Items;

namespace Game.UI.Shop;

/// <summary>Sells missing cat tokens for premium currency.</summary>
[Popup(nameof(BuyTokenPopup))]
public sealed class BuyTokenPopup : Popup
{
    public static async Task<BuyTokenPopup> TryOpen(ItemAmount content, Func<Task>? funcBuy)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuyTokenPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }
}
