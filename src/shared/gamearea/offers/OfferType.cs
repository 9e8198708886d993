/*
 * Tells offers apart; Unknown is the default when no type is set.
 */
namespace Shared.GameArea.Offers;

public enum OfferType
{
    Unknown = 0,
    Discount = 1,
    Regular = 2,
}
