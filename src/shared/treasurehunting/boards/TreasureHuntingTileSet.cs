/*
 * Tells apart two tile sets for boards, grass and stone.
 */
namespace Shared.TreasureHunting.Boards;

public enum TreasureHuntingTileSet
{
    Grass = 0,
    Stone = 1,
}
