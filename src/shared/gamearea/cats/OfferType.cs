/*
 * Tells kinds of offer apart; zero, the default, means Unknown.
 */
namespace Shared.GameArea.Cats;

public enum OfferType
{
    Unknown = 0,
    TH = 1,
    Offer = 2,
}
