namespace Shared.TreasureHunting.Boards;

/// <summary>A step on a board: <see cref="X"/> along a row, <see cref="Y"/> across rows.</summary>
public readonly record struct V2I(int X, int Y);
