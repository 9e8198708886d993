/*
 * Distinguishes the kinds of product in IAPData.ProductType, where Consumable is the default
 * value.
 */
namespace Shared.IAP;

public enum IAPType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}
