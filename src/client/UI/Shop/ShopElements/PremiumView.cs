/*
 * Shows a store pack with its localized price and hands a click to the in-app purchase manager.
 * The card only starts the purchase: it doesn't wait for the outcome or give out any currency.
 */
using Game.Assets;
using Game.Managers;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.IAP;

namespace Game.UI.Shop.ShopElements;

/// <summary>The card of a pack of premium currency, which the store sells for money.</summary>
public sealed class PremiumView : ShopItemView
{
    /// <summary>The amount that the same money would buy without the discount.</summary>
    [SceneField] private Label _amount = null!;
    [SceneField] private Label _finalAmount = null!;

    private IapItem Item => (IapItem)Model!;

    protected override void FinishSetup()
    {
        var pack = Item.Model;
        Object.Name = pack.Name;
        // Without a discount only the final amount is shown. With one, the pack's plain amount
        // appears beside the first item's amount, which is what the player receives.
        _amount.Object.SetActive(pack.Discount > 0);
        _amount.Text = $"{pack.Amount}";
        _finalAmount.Text = $"{pack.Items[0].Amount}";
        Setup(new Content
        {
            Sprite = pack.Icon.Load(),
            Preview = pack.Prefab.LoadPreview(),
            Header = TextParams.Format(pack.TitleID),
            Price = Item.GetLocalizedPrice(Item.NeedsCurrencyCode(PriceLabel!)),
            Sale = PackExtensions.SaleText(pack.Discount),
            NotificationKey = pack.Name,
        });
    }

    protected override Task HandleBuy(SceneObject? sender)
    {
        var store = GameManager.Instance.IapManager;
        // An unreachable store is reported at once, and no purchase is started.
        if (store.IsReachable) store.Purchase(Item.Model.ProductID!);
        else FlyingTextPopup.OpenPopup(TextParams.Format("ui.nointernet"));
        return Task.CompletedTask;
    }
}
