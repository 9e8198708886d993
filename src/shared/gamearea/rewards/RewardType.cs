namespace Shared.GameArea.Rewards;

/// <summary>What a reward is given for. Each type has its own multipliers for richer towns.</summary>
public enum RewardType
{
    Daily = 0,
    LongTerm = 1,
    Minigame = 2,
}
