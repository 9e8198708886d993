namespace Shared.TreasureHunting.Boards;

/// <summary>A booster on the board, and the indexes of the tiles under which its parts lie.</summary>
public sealed record BoosterInfo(ThBoosterType Type, IReadOnlyList<int> Indices);
