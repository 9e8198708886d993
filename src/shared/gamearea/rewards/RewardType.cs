namespace Shared.GameArea.Rewards;

/// <summary>The occasions for rewards. Each has its own multipliers for richer towns.</summary>
public enum RewardType
{
    Daily = 0,
    LongTerm = 1,
    Minigame = 2,
}
