namespace Shared.GameArea.Items;

public enum ExchangeType
{
    None = 0,
    Pack = 1,
    FillCoins = 2,
    FillMaterial = 3,
    FillFood = 4,
}
