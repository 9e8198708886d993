/*
 * Tells whether a kind of targets is about items or a door.
 */
namespace Shared.TreasureHunting.Models;

public enum ThTargetType
{
    FindItems = 0,
    FindDoor = 1,
}
