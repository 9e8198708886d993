/*
 * Selects the town bonus of a cat's level; defaults to Treasurer.
 */
namespace Shared.GameArea.Cats;

public enum ProfessionType
{
    Treasurer = 0,
    Handycat = 1,
    Baker = 2,
    Trickster = 3,
    Storekeeper = 4,
    Mayor = 5,
    Yogi = 6,
    Engineer = 7,
    Adventurer = 8,
}
