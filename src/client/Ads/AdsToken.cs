using Shared.GameArea.Rewards;

namespace Game.Ads;

/// <summary>One booking of a video. It can be shown once.</summary>
public sealed class AdsToken(Reward? reward, IAdsSchedule scheduler)
{
    public Reward? Reward => reward;
    public IAdsSchedule Scheduler => scheduler;
}
