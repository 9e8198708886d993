using Shared.GameArea.Rewards;

namespace Game.Ads;

/// <summary>A booked video, which can be shown once.</summary>
public sealed class AdsToken(Reward? reward, IAdsSchedule scheduler)
{
    public Reward? Reward => reward;
    public IAdsSchedule Scheduler => scheduler;
}
