/*
 * Holds the numbers of one town hall upgrade level. The serialized private fields are exposed
 * through overrides of BuildingUpgradeMetrics, so code that only knows the base type can read
 * them, as the daily reward command does through the building's state.
 */
using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The daily reward of the town hall, and the factors by which it raises other rewards.</summary>
[ProtoContract(308)]
[ProtoInclude(106)]
public sealed class TownHallMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private int _dailyPremiumReward;
    /// <summary>
    /// The multipliers are kept apart by long-term and daily rewards, and within these by coins,
    /// materials and food.
    /// </summary>
    [ProtoMember(2)] private decimal _longTermCoinsRewardMultiplier;
    [ProtoMember(3)] private decimal _longTermMaterialsRewardMultiplier;
    [ProtoMember(4)] private decimal _longTermFoodRewardMultiplier;
    [ProtoMember(5)] private decimal _dailyCoinsRewardMultiplier;
    [ProtoMember(6)] private decimal _dailyFoodRewardMultiplier;
    [ProtoMember(7)] private decimal _dailyMaterialsRewardMultiplier;

    public override int DailyPremiumReward => _dailyPremiumReward;
    public override decimal LongTermCoinsRewardMultiplier => _longTermCoinsRewardMultiplier;
    public override decimal LongTermMaterialsRewardMultiplier => _longTermMaterialsRewardMultiplier;
    public override decimal LongTermFoodRewardMultiplier => _longTermFoodRewardMultiplier;
    public override decimal DailyCoinsRewardMultiplier => _dailyCoinsRewardMultiplier;
    public override decimal DailyFoodRewardMultiplier => _dailyFoodRewardMultiplier;
    public override decimal DailyMaterialsRewardMultiplier => _dailyMaterialsRewardMultiplier;

    /// <summary>
    /// Lists only the level and the daily reward; the six multipliers are left out, so a change to
    /// them doesn't show up here.
    /// </summary>
    public override IEnumerable<State> GetMetrics()
    {
        yield return GetLevelMetric();
        yield return GetMetric(MetricName.TownHallDailyReward, metrics => metrics.DailyPremiumReward);
    }
}
