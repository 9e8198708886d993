namespace Shared.TreasureHunting.Boards;

/// <summary>Texts that describe the state of a game for developers.</summary>
public readonly record struct ThDebugInfo(
    string LevelInfo, string WaveInfo, string ModTypeInfo,
    string ModDifficultyInfo = "", string TargetTypeInfo = "", string TargetDifficultyInfo = "");
