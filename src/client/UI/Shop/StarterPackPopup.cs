/*
 * Offers one in-app pack and passes a purchase on to the IAP manager. TryOpen stores the pack in
 * _model and _pack before it calls Open, because OnOpen fills the views from _model and
 * OnFrameUpdate polls _pack. A click on the buy button closes the popup first and only then starts
 * the purchase.
 */
using Game.Managers;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>Sells a pack with a cat in it for money. It closes by itself when the pack is no longer on offer.</summary>
[Popup(nameof(StarterPackPopup), PopupPriority.Common, blockedByTutorial: true)]
public sealed class StarterPackPopup : Popup
{
    [SceneField] private Label _title = null!;
    [SceneField] private SpCatView _catView = null!;
    [SceneField] private SceneObject _saleSection = null!;
    [SceneField] private Label _saleLabel = null!;
    [SceneField] private TimeStatus _timeSection = null!;
    [SceneField] private SpResourceView _resourceView = null!;
    [SceneField] private SpBuyButtonView _buyButtonView = null!;
    [SceneField] private SceneObject _starterPackDecor = null!;

    private IapItem _model = null!;
    private ActivePack _pack = null!;

    public static async Task<StarterPackPopup> TryOpen(IapItem model, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<StarterPackPopup>(UIManager.Layers.Ui, force);
        (popup._model, popup._pack) = (model, new(model.Model));
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(IapItem model, bool force) => _ = TryOpen(model, force).HandleErrors();

    public async Task OnPurchaseClick()
    {
        if (IsClosing) return;
        // Read before the wait, so that the purchase is for the clicked pack even if TryOpen
        // assigns another _model meanwhile.
        var productId = _model.Model.ProductID!;
        await Close();
        GameManager.Instance.IapManager.Purchase(productId);
    }

    protected override void OnOpen(bool isReopening)
    {
        base.OnOpen(isReopening);
        var (area, pack) = (GameManager.GameArea, _model.Model);
        _title.Say(pack.TitleID);
        // The pack must hold a token whose item belongs to a cat, since neither step handles null.
        _catView.Setup(area.GetCatModel(pack.GetToken().Item!)!);
        _saleSection.SetActive(pack.Discount > 0);
        _saleLabel.Text = PackExtensions.SaleText(pack.Discount) ?? "";
        // The timer only shows the time and stays visible at zero. Closing depends on _pack in
        // OnFrameUpdate.
        _timeSection.Setup(area.PurchaseManager.RemainingTime, () => area.PurchaseManager.RemainingTime, hideOnFinish: false);
        _resourceView.Setup(pack);
        _buyButtonView.Setup(_model);
        _starterPackDecor.SetActive(pack.ModelType == ModelType.StarterPack);
    }

    protected override void OnFrameUpdate()
    {
        if (!_pack.IsOnOffer) SimpleClose();
    }
}
