namespace Shared.GameArea.Items;

public enum ExchangeType
{
    None = 0,

    /// <summary>Fixed items for a fixed price.</summary>
    Pack = 1,

    // Fills the storage of a resource, for what that is worth.
    FillCoins = 2,
    FillMaterial = 3,
    FillFood = 4,
}
