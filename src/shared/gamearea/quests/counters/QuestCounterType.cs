namespace Shared.GameArea.Quests.Counters;

/// <summary>A number for each class of counters. The rules don't use these numbers. <see cref="CompleteRequest"/> has no class.</summary>
public enum QuestCounterType
{
    CompleteMinigame = 0,
    CompleteRequest = 1,
    CompleteTh = 2,
    UpgradeCatLevel = 3,
    UpgradeBuilding = 4,
    GatherResource = 5,
    CollectResource = 6,
    SpentResource = 7,
    HaveResource = 8,
    UpgradeBestCatLevel = 9,
    RotateBuilding = 10,
    MoveBuilding = 11,
    CompleteSubQuests = 12,
    UnlockExpansion = 13,
    ViewAdvertise = 14,
}
