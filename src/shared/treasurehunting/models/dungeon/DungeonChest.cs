namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>A number of chests of one kind on a board. Some of them are hidden under obstacles.</summary>
public readonly record struct DungeonChest(DungeonChestModel Model, int Amount, int HiddenAmount);
