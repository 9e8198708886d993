using Game.Analytics;
using Game.Gameboard;
using Game.Managers;
using Game.Utility;
using Shared.GameArea.Items;
using Shared.IAP;
using Shared.Platform.Logger;
using Util;

namespace Game.Store;

/// <summary>
/// Connects the game to the store: hands the store's products to the shop, starts purchases and grants what was paid for.
/// </summary>
public sealed class IapManager : ManagerBase, IStoreListener
{
    /// <summary>Milliseconds from the moment the town is loaded until the store is initialized.</summary>
    public const int InitDelay = 5000;
    public const int RetryLimit = 100;

    private const string Source = "Shop";

    private readonly GameManager _game;
    private readonly IStore? _store;
    private bool _isInitialized;
    private int _retries;
    private Task _granting = Task.CompletedTask;

    /// <param name="store">Null if there is no store. Nothing is for sale then.</param>
    public IapManager(GameManager game, IStore? store)
    {
        (_game, _store) = (game, store);
        game.GameAreaObjectLoaded += OnGameAreaObjectLoaded;
    }

    /// <summary>Raised once at the end of every purchase, with whether it was granted and the product id.</summary>
    public event Action<bool, string>? HandlePurchase;

    public bool IsReachable => _store?.IsReachable ?? false;

    private PurchaseManager Shop => _game.Context.Player.GameArea.PurchaseManager;

    public static ProductType ConvertToProductType(IAPType type) => type switch
    {
        IAPType.NonConsumable => ProductType.NonConsumable,
        IAPType.Subscription => ProductType.Subscription,
        _ => ProductType.Consumable,
    };

    public bool IsStoreInitialized() => _isInitialized;

    public void InitializePurchasing()
    {
        if (IsStoreInitialized()) return;
        var products = Shop.IapModels.Select(pack => new ProductDefinition(pack.ProductID!, ConvertToProductType(pack.ProductType)));
        _store?.Initialize([.. products], this);
    }

    public void Purchase(string productId)
    {
        var product = _store?.Products.FirstOrDefault(offered => offered.Definition.Id == productId);
        if (IsStoreInitialized() && product is { AvailableToPurchase: true })
        {
            _store!.InitiatePurchase(product);
            return;
        }
        HandlePurchase.TryInvoke(false, productId);
        Log.Error(IsStoreInitialized()
            ? "BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase"
            : "PurchaseItem FAIL. Store not initialized.");
    }

    void IStoreListener.OnInitialized()
    {
        _isInitialized = true;
        UpdateShopList();
    }

    void IStoreListener.OnInitializeFailed(InitializationFailureReason reason)
    {
        Log.Error($"IAP Initialization fail: {reason}");
        if (_retries++ < RetryLimit) InitializePurchasing();
        else Log.Error("IAP Initialization retry limit reached");
    }

    void IStoreListener.OnPurchaseFailed(Product product, PurchaseFailureReason reason) =>
        HandlePurchase.TryInvoke(false, product.Definition.Id);

    void IStoreListener.ProcessPurchase(Product product) => _granting = GrantAfter(_granting, product).HandleErrors();

    private void OnGameAreaObjectLoaded(GameAreaObject town)
    {
        _game.GameAreaObjectLoaded -= OnGameAreaObjectLoaded;
        if (_store is not null) InitializeLater().HandleErrors();
    }

    private async Task InitializeLater()
    {
        await Task.Delay(TimeSpan.FromMilliseconds(InitDelay), _game.World.Clock);
        if (_game.IsAlive) InitializePurchasing();
    }

    private void UpdateShopList()
    {
        var items = (
            from product in _store!.Products
            let model = Shop.IapModels.FirstOrDefault(pack => pack.ProductID == product.Definition.Id)
            where model is not null
            select new IapItem
            {
                Model = model,
                Enable = product.Definition.Enabled,
                IsoCurrencyCode = product.IsoCurrencyCode,
                LocalizedPrice = product.LocalizedPrice,
            }).ToList();
        // The first price in a currency takes longer than a frame to format, so this is done in the background before the shop opens.
        _ = Task.Run(() => items.ForEach(item => item.GetLocalizedPrice(useCurrencyCode: false)));
        Shop.SetItems(items);
    }

    /// <summary>
    /// Grants one purchase at a time: the server distinguishes purchases of the same product by how many it has granted before.
    /// </summary>
    private async Task GrantAfter(Task previous, Product product)
    {
        await previous;
        if (!_game.IsAlive) return;
        var command = new PurchaseProductCommand(product.Definition.Id, Source);
        await Grant(command, product);
        // If the client was reloaded meanwhile, the store delivers the product to the new game again.
        if (!_game.IsAlive) return;
        // Until the server has received the command, the store must stay ready to deliver the purchase again.
        await _game.StateProcessor.Sync();
        if (!_game.Context.GetPendingCommands().OfType<PurchaseProductCommand>().Any()) _store!.Consume(product);
    }

    private async Task Grant(PurchaseProductCommand command, Product product)
    {
        var isGranted = false;
        try
        {
            var item = Shop.GetShopItem(command.ProductId)
                ?? throw new InvalidOperationException($"Unable to find purchase item: {command.ProductId}");
            if (!await _game.StateProcessor.UpdateSensitive(command))
            {
                if (!_game.IsAlive) return;
                throw new InvalidOperationException($"{command.ProductId} was not granted.");
            }
            // Without a model, the command hasn't run: the store has delivered a purchase that was granted before.
            isGranted = command.Model is not null;
            if (!isGranted) return;
            _game.StateProcessor.Update(new PurchaseManager.NotifyPurchase(item.Model));
            var payment = new Payment(
                command.ProductId, product.LocalizedPrice, product.IsoCurrencyCode, IsPractice: _store is PracticeStore);
            AnalyticsTracker.TrackPayment(payment, item.Model);
            AnalyticsHub.Instance?.TrackInAppPurchaseCustom(payment);
        }
        finally { HandlePurchase.TryInvoke(isGranted, command.ProductId); }
    }
}
