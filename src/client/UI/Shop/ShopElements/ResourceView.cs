/*
 * Shows one refill, its price and, if it can't be used, the reason. FinishSetup finds the storage
 * building for the resource and turns the refill's style into a lock text. HandleBuy pays through
 * a command and then refreshes the page, because the refill's info was computed from the town as
 * it was before the purchase.
 */
using Game.Assets;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.Shop.ShopElements;

/// <summary>The card of a refill of food or materials, for premium currency.</summary>
[SceneName("ShopResourceView")]
public sealed class ResourceView : ShopItemView
{
    [SceneField] private SceneObject _resourceSection = null!;
    [SceneField] private Image _resourceIcon = null!;
    [SceneField] private Label _amount = null!;

    /// <summary>
    /// Set by FinishSetup, and null if no storage building holds this resource. The lock text names
    /// it, and GotoModel offers it as the place to go.
    /// </summary>
    private BuildingItem? _storage;

    protected override BuildingItem? GotoModel => _storage;

    private ExchangeResourceInfo Refill => (ExchangeResourceInfo)Model!;
    /// <summary>
    /// The first item of the pack stands for the whole refill: it decides the icon, the storage and
    /// the page to refresh.
    /// </summary>
    private Item? Resource => Refill.Data.Pack[0].Item;

    protected override void FinishSetup()
    {
        Object.Name = Refill.Data.Name;
        _storage = Array.Find(GameArea.Config.Buildings,
            model => model.ItemCategory == ItemCategory.Storage && model.ResourceItem == Resource);
        _resourceIcon.Show(Resource?.Icon.Load());
        _amount.Text = $"{Refill.Resource?.Amount}";
        // Null means that the refill can be bought. A full storage has its own text, and any other
        // style asks for the storage building. The preview is loaded only without a lock text.
        var lockText = Refill.Style switch
        {
            ExchangeResourceInfo.VisualStyle.Show => null,
            ExchangeResourceInfo.VisualStyle.ShowDisabledReasonFull => "ui.shop.resources.caption.full_storage",
            _ => "requirement.building",
        };
        Setup(new Content
        {
            Sprite = Refill.Data.Icon.Load(),
            Preview = lockText is null ? Refill.Data.Prefab.LoadPreview() : null,
            Header = TextParams.Format(Refill.Data.TitleID),
            Unlock = TextParams.Format(lockText, "id", _storage?.TitleID),
            BuyContent = new ItemsButtonView.Content().SetItemAmount(Refill.Price),
        });
    }

    protected override void ShowContent()
    {
        base.ShowContent();
        // A locked card hides the amount.
        _resourceSection.SetActive(!IsLocked);
    }

    protected override void Clean()
    {
        _resourceSection.SetActive(false);
        base.Clean();
    }

    protected override async Task HandleBuy(SceneObject? sender)
    {
        if (!await CheckPrice(Refill.Price!)) return;
        // If the command gives no result, nothing flies and the page stays as it is.
        if (GameManager.Instance.StateProcessor.Update(new ExchangeCurrencyCommand(Refill.Data)) is not { } exchange) return;
        HudPanel.AddFlyingItems(exchange.Result, sender);
        // Only food and materials have refill pages, so whatever isn't the food item belongs to
        // materials.
        Popup.RefreshPage(Resource == GameArea.Config.FoodItem ? ShopPopup.Page.Food : ShopPopup.Page.Materials);
    }
}
