/*
 * Lists the effects that a cat's ability can have on a hunt. TreasureHuntingAbilityModel stores
 * them by value in serialized data, so renumbering a member would turn existing abilities into
 * different ones.
 */
namespace Shared.TreasureHunting.Models;

public enum TreasureHuntingAbility
{
    None = 0,
    HighlightMaxResource = 1,
    HighlightRandomBooster = 2,
    HighlightRandomTarget = 3,
    HighlightRandomTargetArea = 4,
    IncreaseReward = 5,
    OpenAnyEmptyTile = 6,
    OpenAnyRandomTiles = 7,
    OpenEmptyTile = 8,
    OpenRandomEmptyTiles = 9,
    OpenRandomEmptyTilesAdjacentToAllOpenTiles = 10,
    OpenRandomEmptyTilesAdjacentToBooster = 11,
    OpenRandomEmptyTilesAdjacentToGroup = 12,
    OpenRandomTilesWithObstacle = 13,
    RemoveObstacle = 14,
    RemoveRandomObstacle = 15,
    ShowTileContent = 16,
    StealRewardPart = 17,
    TeleportToRandomTile = 18,
    TeleportToTile = 19,
}
