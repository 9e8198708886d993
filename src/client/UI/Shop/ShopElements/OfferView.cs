/*
 * Presents a discounted cat as an animated figure with its token icon, amount, price and
 * countdown. The price and the remaining time come from the offers manager, while names, icon and
 * token amount come from the cat's model. HandleBuy passes its checks in order, sends the purchase
 * command, closes the shop and only then shows the reward flying.
 */
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Offers;

namespace Game.UI.Shop.ShopElements;

/// <summary>The card of a cat whose tokens are on offer today.</summary>
public sealed class OfferView : ShopItemView
{
    [SceneField] private UIRendererItemView _rendererView = null!;

    /// <summary>The tokens, and the time that is left.</summary>
    [SceneField] private SceneObject _details = null!;
    [SceneField] private Image _tokenIcon = null!;
    [SceneField] private Label _tokenAmount = null!;
    [SceneField] private Label _timeLabel = null!;

    /// <summary>
    /// Kept between frames, as OnFrame shows the time through it again and again.
    /// </summary>
    private TimeLabel _time;

    private OfferData Offer => (OfferData)Model!;

    protected override void FinishSetup()
    {
        var (cat, offers) = (Offer.CatModel, GameArea.OffersManager);
        _tokenIcon.Show(cat.Icon);
        _tokenAmount.Text = $"+{cat.Purchase.Amount}";
        _time.Show(_timeLabel, offers.RemainingTime);
        _rendererView.Setup(cat);
        _rendererView.Animator?.Trigger("SitStart");
        // The full price appears as extra text on the button only if there is a discount;
        // otherwise it would repeat the price to pay.
        Setup(new Content
        {
            Header = TextParams.Format(cat.TitleID),
            Info = TextParams.Format(cat.DescriptionID, "0", cat.Rarity.StartLevel.GetBonus(cat.Profession)),
            BuyContent = new ItemsButtonView.Content()
                .SetItemAmount(offers.GetDiscountPrice(Offer))
                .SetTextLabel(Offer.Discount != 0 ? $"{offers.GetPrice(Offer).Amount}" : null),
            Sale = PackExtensions.SaleText(Offer.Discount),
            NotificationKey = Offer.Name,
        });
    }

    protected override void ShowContent()
    {
        base.ShowContent();
        _details.SetActive(true);
    }

    protected override void Clean()
    {
        _details.SetActive(false);
        base.Clean();
    }

    protected override async Task HandleBuy(SceneObject? sender)
    {
        // The house is checked only once the price has passed, because the second condition isn't
        // evaluated after a failed first. CloseShop is handed over for the case that the check
        // leads the player elsewhere.
        if (!await CheckPrice(GameArea.OffersManager.GetDiscountPrice(Offer)) || !Offer.CatModel.CheckHouseForSummon(CloseShop)) return;
        // A null result means that no purchase was made: the shop stays open and no reward is
        // shown.
        if (GameManager.Instance.StateProcessor.Update(new OffersManager.Purchase(Offer)) is not { } purchase) return;
        await CloseShop();
        // The reward can't fly from the button, which was destroyed with the shop's cards.
        HudPanel.AddFlyingItems(purchase.Reward, sender: null);
    }

    protected override void OnFrame(float seconds)
    {
        base.OnFrame(seconds);
        // Reads the remaining time afresh instead of counting down, so the label can't drift from
        // the manager.
        _time.Show(_timeLabel, GameArea.OffersManager.RemainingTime);
    }
}
