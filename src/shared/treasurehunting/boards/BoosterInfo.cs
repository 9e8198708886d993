namespace Shared.TreasureHunting.Boards;

/// <summary>A booster whose parts lie on several tiles, under whatever else there is.</summary>
public sealed record BoosterInfo(ThBoosterType Type, IReadOnlyList<int> Indices);
