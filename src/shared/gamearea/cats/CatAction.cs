/*
 * Names what a cat can do; the numbers are serialized, so they must stay stable. CatBehaviour
 * chooses among seven of them.
 */
namespace Shared.GameArea.Cats;

public enum CatAction
{
    None = 0,
    Walk = 1,
    Run = 2,
    Sleep = 3,
    Sit = 4,
    Play = 5,
    SharpenClaws = 6,
    Wash = 7,
    Fishing = 8,
    Hide = 9,
    Scared = 10,
    Assault = 11,
    Ambush = 12,
    Fight = 13,
    Interested = 14,
    Dig = 15,
    Swim = 16,
    Hunt = 17,
    Rest = 18,
    FastRun = 19,
}
