/*
 * Turns a price the player can't pay into a way forward: an exchange for premium currency, a hunt,
 * the shop, or just a button that closes. TryOpen stores the content and opens the popup; OnOpen
 * and OnTownChanged both run Fill, which picks the buttons and either lists the bare price or lets
 * SetupExchange work out what is missing and what that costs. The click handlers pass the content
 * and these results to Buy or Go as arguments. Both close the popup first and only then open the
 * next one or call back into the content.
 */
using System.Numerics;
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Buildings;
using Game.UI.Common;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Dialogs;

/// <summary>
/// Says what is missing for a price. Sells food and materials for premium currency, and leads to a hunt for coins and to the shop for
/// premium currency.
/// </summary>
[Popup(nameof(NotEnoughResourcesPopup), PopupPriority.Common, false)]
public sealed partial class NotEnoughResourcesPopup : Popup
{
    /// <summary>How many cells are visible without scrolling.</summary>
    private const int CellsInView = 2;

    [SceneField] private LText? _header;
    [SceneField] private LText _description = null!;
    /// <summary>The item in the thought bubble of the cat in the picture.</summary>
    [SceneField] private Image _wish = null!;
    [SceneField] private ScrollRect _scroll = null!;
    [SceneField] private BuildingUpgradeResource _itemTemplate = null!;
    [SceneField] private SceneObject _buyButton = null!;
    [SceneField] private Label _premiumAmount = null!;
    [SceneField] private SceneObject _goButton = null!;
    [SceneField] private LText _goLabel = null!;
    [SceneField] private SceneObject _noPacksNote = null!;

    private Content _content = null!;
    /// <summary>
    /// SetupExchange sets this and the premium price together, so both belong to the last time the
    /// buy button was offered. Buy relies on them matching.
    /// </summary>
    private ItemArray _missing = [];
    private ItemAmount _premiumPrice = ItemAmount.None;

    private static GameAreaState GameArea => GameManager.GameArea;

    public static async Task<NotEnoughResourcesPopup> TryOpen(Content content, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<NotEnoughResourcesPopup>(UIManager.Layers.Ui, force);
        // The content has to be in place before Open, because OnOpen reads it at once through
        // Fill.
        popup._content = content;
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(Content content, bool force) => _ = TryOpen(content, force).HandleErrors();

    public void HandleBuyButtonClick() => Buy(_content, _missing, _premiumPrice).HandleErrors();
    public void HandleGoButtonClick() => Go(_content).HandleErrors();

    public override void DebugOpen()
    {
        // Asks for more than the stock, so that something is missing whatever the town owns: with
        // 30 materials the price is 150, which leaves 120 to buy.
        var (inventory, config) = (GameArea.Inventory, GameArea.Config);
        ItemArray price = [inventory.GetItemAmount(config.MaterialsItem).Add(120), inventory.GetItemAmount(config.FoodItem).Add(80)];
        _content = new(price, funcAccept: null, funcGo: null);
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        Fill();
        _scroll.StopMovement();
        _scroll.Content.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>
    /// Stock may have changed, so the shortages and their price are worked out again. The scroll
    /// position stays, as only OnOpen resets it.
    /// </summary>
    protected override void OnTownChanged() => Fill();

    private void Fill()
    {
        _header?.SetTextParams(_content.Header);
        _description.SetTextParams(_content.Description);
        var isElsewhere = _content.IsCoinResource || _content.IsPremiumResource;
        // Pearls have no price: they can only be won.
        var canBuy = !isElsewhere && _content.Resources.All(entry => GameArea.ConvertToPremiumAmount(entry) > 0);
        // Exactly one of the two buttons is visible. A single entry without a premium price is
        // enough to rule out the exchange for the whole list.
        _buyButton.SetActive(canBuy);
        _goButton.SetActive(!canBuy);
        var isSoldOut = _content.IsPremiumResource && !GameArea.PurchaseManager.PremiumItems.Any();
        _noPacksNote.SetActive(isSoldOut);
        // In these cases the go button reads as a close button, and Go matches: neither of its
        // branches applies, so it only closes the popup.
        var leadsNowhere = isSoldOut || !isElsewhere;
        _goLabel.ChangeTextId(leadsNowhere ? "ui.mb.b.close" : _content.IsCoinResource ? "ui.mb.b.go.hunt" : "ui.mb.b.go.shop");
        if (canBuy) SetupExchange();
        else SetupView(_content.Resources);
    }

    private void SetupExchange()
    {
        // Stock is taken off each entry, and only what stays above zero counts. A price of 120
        // with 50 in stock leaves 70; with 200 in stock it gives -80 and the entry is dropped.
        var shortages = _content.Resources.Select(entry => entry.Subtract(GameArea.Inventory.Items.GetAmount(entry.Item)));
        _missing = new(shortages.Where(entry => entry.Amount > 0));
        _premiumPrice = GameArea.ConvertToPremium(_missing);
        _premiumAmount.Text = _premiumPrice.Amount.ToPlainText();
        SetupView(_missing);
    }

    private void SetupView(IReadOnlyItemArray items)
    {
        // The list can be empty if the stock has come to cover the price, so the first item is
        // only read when there is one.
        _wish.Show(items is [var first, ..] ? first.Item!.Icon.Load() : null);
        _scroll.Content.SetupItems(items, _itemTemplate);
        // A list that fits is as wide as its view, so that its row can centre the cells.
        _scroll.Horizontal = items.Count > CellsInView;
        // Two items fill the view and stay put; a third makes the content as wide as its cells and
        // lets it scroll.
        _scroll.Content.WidthMode = _scroll.Horizontal ? SizeMode.Fit : SizeMode.Fill;
    }

    private async Task Buy(Content content, ItemArray missing, ItemAmount premiumPrice)
    {
        await Close();
        var inventory = GameArea.Inventory;
        // The order matters: first the premium currency, then room in storage for each part, and
        // only then the exchange. If nothing is missing any more, the exchange is skipped and the
        // content is accepted directly. If the exchange returns null, it is not accepted.
        if (!inventory.ContainsItemAmount(premiumPrice))
            await TryOpen(new([premiumPrice], content.HandleGo, funcGo: null), force: false);
        else if (missing.FirstOrDefault(part => !inventory.CanAddItemAmount(part)) is { } excess)
            await SuggestUpgradeBuildingPopup.TryOpen(PopupExtension.CreateStorageContent(excess.Item!, content.HandleGo));
        else if (missing.IsEmpty() || GameManager.Instance.StateProcessor.Update(new ItemInventory.ExchangeItems(missing)) is not null)
            await content.HandleAccept();
    }

    private async Task Go(Content content)
    {
        await Close();
        if (content.IsCoinResource)
        {
            await content.HandleGo();
            await ThBriefingPopup.TryOpen(force: true);
        }
        else if (content.IsPremiumResource && GameArea.PurchaseManager.PremiumItems.ToList() is [.., var largest] packs)
        {
            await content.HandleGoForPremium();
            // Takes the first pack in list order with strictly more than the amount asked for, or
            // else the last pack. With packs of 100, 300 and 700, a need of 300 leads to 700, and
            // so does a need of 900.
            var pack = packs.Find(item => item.Model.Amount > content.Resources[0].Amount) ?? largest;
            await ShopPopup.TryOpen(ShopPopup.Page.Premium, pack, force: false);
        }
    }
}
