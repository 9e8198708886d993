namespace Shared.TreasureHunting.Boards;

/// <summary>The fixed layout of a board that isn't random: where the cats start, and where the targets lie.</summary>
public sealed record DeterministicLevel(int StartIndex, IReadOnlyList<int> TargetIndices);
