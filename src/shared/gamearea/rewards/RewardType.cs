namespace Shared.GameArea.Rewards;

/// <summary>What a reward is given for. Richer towns are paid better, and differently for each.</summary>
public enum RewardType
{
    Daily = 0,
    LongTerm = 1,
    Minigame = 2,
}
