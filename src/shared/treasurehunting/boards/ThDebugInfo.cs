namespace Shared.TreasureHunting.Boards;

/// <summary>Where a game stands, in lines for developers.</summary>
public readonly record struct ThDebugInfo(
    string LevelInfo, string WaveInfo, string ModTypeInfo,
    string ModDifficultyInfo = "", string TargetTypeInfo = "", string TargetDifficultyInfo = "");
