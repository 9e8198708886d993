namespace Shared.GameArea.Items;

public enum ExchangeType
{
    None = 0,

    /// <summary>Fixed items for a fixed price.</summary>
    Pack = 1,

    // These three fill the storage of a resource. The price depends on the amount.
    FillCoins = 2,
    FillMaterial = 3,
    FillFood = 4,
}
