using Game.Localization;
using Game.Managers;
using Game.Store;
using Game.UI.Bubbles;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>
/// Offers a pack to a player who is short of premium currency. After the purchase, goes on with what the player wanted to pay for.
/// </summary>
[Popup(nameof(BuyPremiumPopup))]
public sealed class BuyPremiumPopup : Popup
{
    private const string UsualText = "ui.mb.t.not.enough.premium";
    private const float FailureTime = 3;

    [SceneField] private SceneObject _pack = null!;
    [SceneField] private Image _image = null!;
    [SceneField] private SceneObject _saleSection = null!;
    [SceneField] private Label _saleLabel = null!;
    [SceneField] private LText _name = null!;

    /// <summary>How much premium currency the same money would buy without the discount.</summary>
    [SceneField] private ImageTextView _value = null!;
    [SceneField] private ImageTextView _discountValue = null!;
    [SceneField] private Label _price = null!;
    [SceneField] private LText _description = null!;
    [SceneField] private SceneObject _noPacksNote = null!;
    [SceneField] private SceneObject _closeButton = null!;
    [SceneField] private SceneObject _buyButton = null!;
    [SceneField] private SceneObject _waiting = null!;

    private Content _content = null!;
    private IDisposable? _pendingPurchase;
    private Tween? _failureShown;

    private static IapManager Store => GameManager.Instance.IapManager;

    public static async Task<BuyPremiumPopup> TryOpen(Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuyPremiumPopup>(UIManager.Layers.Treasure);
        popup._content = content;
        popup.Open();
        return popup;
    }

    public void HandleBuyClick()
    {
        if (_pendingPurchase is not null || IsClosing || _content.Item is not { } item) return;
        var store = Store;
        if (!store.IsReachable)
        {
            FlyingTextPopup.OpenPopup(TextParams.Format("ui.nointernet"));
            return;
        }
        _pendingPurchase = Listen(() => store.HandlePurchase += HandlePurchase, () => store.HandlePurchase -= HandlePurchase);
        ShowState("ui.mb.PleaseWait");
        store.Purchase(item.Model.ProductID!);
    }

    public void HandleDenyClick()
    {
        if (_pendingPurchase is null) CloseAnd(_content.HandleCancel).HandleErrors();
    }

    /// <summary>Works like the close button, so it does nothing while a purchase is pending.</summary>
    public override void OnBackButton()
    {
        if (IsOpened) HandleDenyClick();
    }

    public override void DebugOpen()
    {
        _content = new(GameManager.GameArea.CurrentPremium.Amount + 10, funcBuy: null, funcCancel: null);
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        _pendingPurchase = null;
        _pack.SetActive(_content.Item is not null);
        _noPacksNote.SetActive(_content.Item is null);
        if (_content.Item is { } item) ShowPack(item);
        ShowState(UsualText);
    }

    /// <summary>The store's packs may come while the popup says that there are none.</summary>
    protected override void OnTownChanged()
    {
        if (_noPacksNote.ActiveSelf) OnOpen(isReopening: true);
    }

    private void ShowPack(IapItem item)
    {
        var pack = item.Model;
        _saleSection.SetActive(pack.Discount > 0);
        _saleLabel.Text = PackExtensions.SaleText(pack.Discount) ?? "";
        _value.Object.SetActive(pack.Discount > 0);
        _value.Setup(new(GameManager.GameArea.CurrentPremium.Select(pack.Amount)));
        _discountValue.Setup(new(pack.Items[0]));
        _image.Show(pack.Icon);
        _name.ChangeTextId(pack.TitleID);
        _price.ShowPrice(item);
    }

    private void ShowState(string description)
    {
        var isPending = _pendingPurchase is not null;
        _failureShown?.Kill();
        _description.ChangeTextId(description);
        _closeButton.SetActive(!isPending);
        _buyButton.SetActive(!isPending && _content.Item is not null);
        _waiting.SetActive(isPending);
    }

    private void HandlePurchase(bool success, string productId)
    {
        if (productId != _content.Item!.Model.ProductID) return;
        _pendingPurchase?.Dispose();
        _pendingPurchase = null;
        if (success)
        {
            CloseAnd(_content.HandleBuy).HandleErrors();
            return;
        }
        ShowState("ui.mb.PurchaseFailed");
        _failureShown = World.Tweens.Sequence().Wait(FailureTime).Call(() => _description.ChangeTextId(UsualText)).On(this);
    }

    private async Task CloseAnd(Func<Task> next)
    {
        if (IsClosing) return;
        await Close();
        await next();
    }

    /// <param name="premium">The whole price of what the player wants.</param>
    /// <param name="funcBuy">Runs when the pack has been bought.</param>
    /// <param name="funcCancel">Runs when the player says no.</param>
    public sealed class Content(long premium, Func<Task>? funcBuy, Func<Task>? funcCancel)
    {
        /// <summary>The pack on offer. Null while the store has none.</summary>
        public IapItem? Item =>
            field ??= ChoosePack(GameManager.GameArea.PurchaseManager.PremiumItems, premium - GameManager.GameArea.CurrentPremium.Amount);

        /// <summary>The smallest pack that brings more than is missing or, if none does, the largest pack.</summary>
        public static IapItem? ChoosePack(IEnumerable<IapItem> packs, long shortage)
        {
            var sorted = packs.OrderBy(pack => pack.Model.Amount).ToList();
            return sorted.Find(pack => pack.Model.Amount > Math.Max(1, shortage)) ?? sorted.LastOrDefault();
        }

        public Task HandleBuy() => funcBuy?.Invoke() ?? Task.CompletedTask;
        public Task HandleCancel() => funcCancel?.Invoke() ?? Task.CompletedTask;
    }
}
