namespace Shared.IAP;

/// <summary>The store, as the server uses it to check purchases.</summary>
public interface IPayments
{
    /// <summary>How many times the player has ever paid for the product.</summary>
    Task<int> CountPaid(string playerId, string productId);
}
