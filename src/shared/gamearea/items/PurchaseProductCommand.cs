using Game.Protobuf;
using Shared.Game.Commands;
using Shared.IAP;

namespace Shared.GameArea.Items;

/// <summary>Gives the player the items of a product that was bought in the store.</summary>
[ProtoContract(97)]
[ProtoInclude(104)]
public class PurchaseProductCommand : Command
{
    public PurchaseProductCommand()
    {
    }

    public PurchaseProductCommand(string productId, string source) => (ProductId, Source) = (productId, source);

    /// <summary>The name of the place where the product was bought, such as "Shop".</summary>
    [ProtoMember(1)] public string Source { get; private set; }
    [ProtoMember(3)] public string ProductId { get; private set; }

    public IAPData Model { get; private set; }

    protected override void Execute()
    {
        // The same id means the same product in both stores, so it doesn't matter in which one the player has bought it.
        Model = GameArea.PurchaseManager.IapModels.FirstOrDefault(model =>
                model.GoogleProductID == ProductId || model.AppleProductID == ProductId)
            ?? throw new InvalidOperationException($"The shop has no product '{ProductId}'.");
        GameArea.Inventory.AddItems(Model.Items, ItemSourceType.ProductPurchase, ProductId);
        Profile.PaymentCount++;
    }
}
