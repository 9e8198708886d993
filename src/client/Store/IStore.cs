namespace Game.Store;

public enum ProductType { Consumable, NonConsumable, Subscription }

public enum InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

public enum PurchaseFailureReason { UserCancelled, PaymentDeclined, Unknown }

/// <summary>A product that the game asks the store to sell.</summary>
public sealed record ProductDefinition(string Id, ProductType Type, bool Enabled = true);

/// <summary>A product as the store offers it to this player.</summary>
public sealed record Product(ProductDefinition Definition, decimal LocalizedPrice, string IsoCurrencyCode, bool AvailableToPurchase = true);

/// <summary>A platform's in-app store. It answers through its listener, on the main thread.</summary>
public interface IStore
{
    /// <summary>Whether the store can be reached over the network.</summary>
    bool IsReachable { get; }

    /// <summary>The products in the store's order; empty until the store is initialized.</summary>
    IReadOnlyList<Product> Products { get; }

    /// <summary>After success, the store delivers every purchase again that was paid for but never consumed.</summary>
    void Initialize(IReadOnlyList<ProductDefinition> products, IStoreListener listener);

    void InitiatePurchase(Product product);

    /// <summary>Confirms that the player has received one purchase of this product, so that the store won't deliver it again.</summary>
    void Consume(Product product);
}

public interface IStoreListener
{
    void OnInitialized();
    void OnInitializeFailed(InitializationFailureReason reason);
    void OnPurchaseFailed(Product product, PurchaseFailureReason reason);

    /// <summary>Called when the player has paid for a product, and when the store delivers an earlier purchase again.</summary>
    void ProcessPurchase(Product product);
}
