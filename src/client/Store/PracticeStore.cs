using System.Text.Json;
using Game.App;
using Game.Managers;
using Game.UI.Dialogs;
using Shared.Assets;
using Shared.IAP;
using Shared.Platform.Logger;
using Util;

namespace Game.Store;

/// <summary>
/// Replaces the in-app store that a desktop lacks, and takes no money. Purchases are checked all the same: this store counts them, and the
/// server asks this store for their number. The store therefore only works if the server runs inside the game.
/// </summary>
/// <param name="dataFolder">The folder for the file with the numbers of purchases.</param>
public sealed class PracticeStore(string dataFolder) : IStore, IPayments
{
    private const string Currency = "USD";

    private readonly record struct Account(int Paid, int Consumed);

    private readonly string _file = Path.Combine(dataFolder, "purchases.json");

    /// <summary>Guards the accounts, because the server reads them from its own thread.</summary>
    private readonly Lock _lock = new();
    private IStoreListener _listener = null!;
    private string _playerId = "";

    public bool IsReachable => true;
    public IReadOnlyList<Product> Products { get; private set; } = [];

    /// <summary>Returns how many purchases the server has granted, for the ids of a player and a product.</summary>
    public Func<string, string, int> CountGranted { get; set; } = (_, _) => 0;

    /// <summary>The numbers of paid and consumed purchases, by player and product.</summary>
    private Dictionary<string, Account> Accounts => field ??= JsonFile.ReadOrNew<Dictionary<string, Account>>(_file);

    public void Initialize(IReadOnlyList<ProductDefinition> products, IStoreListener listener)
    {
        (_listener, _playerId) = (listener, Bootstrap.App!.LocalProgress.PlayerId);
        var packs = GameManager.GameArea.PurchaseManager.IapModels;
        Products = [.. products.Select(product => new Product(product, packs.First(pack => pack.ProductID == product.Id).Price, Currency))];
        listener.OnInitialized();
        foreach (var product in Products)
        {
            Recall(product);
            var (paid, consumed) = Read(_playerId, product.Definition.Id);
            for (var i = consumed; i < paid; i++) listener.ProcessPurchase(product);
        }
    }

    /// <remarks>Asks in a message box: a queued popup would wait behind the shop.</remarks>
    public void InitiatePurchase(Product product)
    {
        var question = new MessageBox.Content(
            TextId.Parse("store.practice.header"), TextId.Parse("store.practice.text"), IsModal: true,
            new(TextId.Parse("store.practice.cancel"), () => _listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled)),
            new(TextId.Parse("store.practice.take"), () => Take(product)));
        MessageBox.Instantiate(GameManager.Instance.World, question with { CanEscape = true });
    }

    public void Consume(Product product) =>
        Change(product, account => account with { Consumed = Math.Min(account.Consumed + 1, account.Paid) });

    public Task<int> CountPaid(string playerId, string productId) => Task.FromResult(Read(playerId, productId).Paid);

    private static string Key(string playerId, string productId) => $"{playerId} {productId}";

    private void Take(Product product)
    {
        try { Change(product, account => account with { Paid = account.Paid + 1 }); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e);
            _listener.OnPurchaseFailed(product, PurchaseFailureReason.Unknown);
            return;
        }
        _listener.ProcessPurchase(product);
    }

    /// <summary>
    /// Corrects the count after the file was lost or replaced by an old copy: then the server has granted more purchases than the file
    /// knows of, and would mistake new purchases for those that it has granted already.
    /// </summary>
    private void Recall(Product product)
    {
        var granted = CountGranted(_playerId, product.Definition.Id);
        lock (_lock)
        {
            var key = Key(_playerId, product.Definition.Id);
            if (Accounts.GetValueOrDefault(key).Paid < granted) Accounts[key] = new Account(granted, granted);
        }
    }

    private Account Read(string playerId, string productId)
    {
        lock (_lock) return Accounts.GetValueOrDefault(Key(playerId, productId));
    }

    /// <summary>Writes the change first: if that fails, the accounts in memory stay as they were.</summary>
    private void Change(Product product, Func<Account, Account> change)
    {
        lock (_lock)
        {
            var key = Key(_playerId, product.Definition.Id);
            var account = change(Accounts.GetValueOrDefault(key));
            var changed = new Dictionary<string, Account>(Accounts) { [key] = account };
            AtomicFile.Write(_file, stream => JsonSerializer.Serialize(stream, changed));
            Accounts[key] = account;
        }
    }
}
