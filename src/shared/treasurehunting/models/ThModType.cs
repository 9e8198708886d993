/*
 * Numbers the three groups to which a ThModTypeModel can belong.
 */
namespace Shared.TreasureHunting.Models;

public enum ThModType
{
    Group1 = 0,
    Group2 = 1,
    Group3 = 2,
}
