/*
 * Numbers the boosters from 1, so an unset value is None.
 */
namespace Shared.TreasureHunting;

public enum ThBoosterType
{
    None = 0,
    Booster2T1 = 1,
    Booster3T1 = 2,
    Booster3T2 = 3,
    Booster3T3 = 4,
    Booster4T1 = 5,
    Booster4T2 = 6,
}
