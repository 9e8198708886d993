namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>Chests of a kind on one board, some of them under obstacles.</summary>
public readonly record struct DungeonChest(DungeonChestModel Model, int Amount, int HiddenAmount);
