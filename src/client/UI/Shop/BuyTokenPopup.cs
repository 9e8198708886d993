/*
 * Trades premium currency for a fixed amount of cat tokens and then runs the caller's
 * continuation. The private Open stores the tokens, their price and the continuation before the
 * popup is shown. Accepting closes the popup and either buys at once or hands PurchaseTokens to
 * BuyPremiumPopup, which calls it after a successful purchase.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;
using Util;

namespace Game.UI.Shop;

/// <summary>Sells cat tokens for premium currency. After the purchase, goes on with what the player needed the tokens for.</summary>
[Popup(nameof(BuyTokenPopup))]
public sealed class BuyTokenPopup : Popup
{
    [SceneField] private Image _speaker = null!;
    [SceneField] private LText _descriptionLabel = null!;
    [SceneField] private LText _youHaveLabel = null!;
    [SceneField] private ButtonWithItemsView _buyButton = null!;

    private ItemAmount _content = ItemAmount.None;
    private ItemAmount _premium = ItemAmount.None;
    private Func<Task>? _funcBuy;

    private static GameAreaState GameArea => GameManager.GameArea;

    /// <param name="content">The tokens to buy, in addition to those that the player has.</param>
    public static async Task<BuyTokenPopup> TryOpen(ItemAmount content, Func<Task>? funcBuy)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuyTokenPopup>(UIManager.Layers.Ui);
        popup.Open(content, funcBuy);
        return popup;
    }

    public static async Task OpenForDebug() =>
        (await GameManager.Instance.UI.AddPopup<BuyTokenPopup>(UIManager.Layers.Treasure)).DebugOpen();

    public async Task HandleAcceptClick()
    {
        if (IsClosing) return;
        // The fields are still read after closing, so they must outlive the visible popup.
        await Close();
        // The balance is checked at the click and not at opening, because it can change while the
        // popup is open.
        if (GameArea.Inventory.ContainsItemAmount(_premium)) await PurchaseTokens();
        else await BuyPremiumPopup.TryOpen(new(_premium.Amount, PurchaseTokens, funcCancel: null));
    }

    /// <summary>
    /// A null result means that the exchange didn't happen, so the continuation is skipped.
    /// Otherwise it could spend tokens that the player never got.
    /// </summary>
    public Task PurchaseTokens() => GameManager.Instance.StateProcessor.Update(new ItemInventory.ExchangeItems([_content])) is null
        ? Task.CompletedTask
        : _funcBuy?.Invoke() ?? Task.CompletedTask;

    public override void DebugOpen()
    {
        var cats = GameArea.Config.Cats;
        // The upper bound is exclusive: 1 to 99 purchases' worth of a random cat.
        Open(cats[Luck.Dice.Next(cats.Length)].Purchase.Select(Luck.Dice.Next(1, 100)), funcBuy: null);
    }

    protected override void OnOpen(bool isReopening)
    {
        _speaker.Show(_content.Item!.Icon);
        // Leaves the redraw to the next replacement in the same label.
        _descriptionLabel.SetTextReplacement("amount", _content.Amount, needRefresh: false);
        _descriptionLabel.SetTextReplacement("id_cat", GameArea.GetCatModel(_content.Item)?.TitleID);
        _youHaveLabel.SetTextReplacement("value", GameArea.CurrentPremium.Amount);
        _buyButton.Setup(new ButtonWithItemsView.Content().SetLabelAsTextId("ui.mb.b.buy").SetItem(_premium));
    }

    /// <summary>
    /// Refreshes the balance shown; the price stays as it was computed in Open.
    /// </summary>
    protected override void OnTownChanged() => OnOpen(isReopening: true);

    private void Open(ItemAmount content, Func<Task>? funcBuy)
    {
        (_content, _premium, _funcBuy) = (content.Clone(), GameArea.ConvertToPremium(content), funcBuy);
        // Comes after the assignment because OnOpen reads these fields.
        Open();
    }
}
