/*
 * Separates two cat classes; Adventurer, being 0, is also the default.
 */
namespace Shared.GameArea.Cats;

public enum CatClassType
{
    Adventurer = 0,
    Urban = 1,
}
