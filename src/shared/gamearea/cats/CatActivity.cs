/*
 * Tells who controls a cat; ChangeActivity refuses to enter or leave None.
 */
namespace Shared.GameArea.Cats;

public enum CatActivity
{
    None = 0,
    AI = 1,
    TreasureHunting = 3,
}
