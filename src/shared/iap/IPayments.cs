namespace Shared.IAP;

/// <summary>What the server asks of a store.</summary>
public interface IPayments
{
    /// <summary>How many times the player has ever paid for the product.</summary>
    Task<int> CountPaid(string playerId, string productId);
}
