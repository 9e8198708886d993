/*
 * Classifies where tokens and items lie on a board; a level's placement lists hold one value per
 * thing.
 */
namespace Shared.TreasureHunting.Models;

public enum ThItemPlacementType
{
    None = 0,
    Simple = 1,
    Target = 2,
    Resistant = 3,
}
