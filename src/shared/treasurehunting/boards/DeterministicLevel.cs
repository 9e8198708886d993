namespace Shared.TreasureHunting.Boards;

/// <summary>A board that is laid out by hand and not by luck.</summary>
public sealed record DeterministicLevel(int StartIndex, IReadOnlyList<int> TargetIndices);
