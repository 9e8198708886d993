using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.GameArea.Buildings;

/// <summary>The numbers of one level of a building. Each kind of building overrides those that it uses.</summary>
[ProtoContract(225)]
public class BuildingUpgradeMetrics : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The building that this copy belongs to; null for the original in the design data.</summary>
    public Building Building { get; private set; }

    public virtual long ResourceCapacity => 0;
    public virtual long IncomePerHour => 0;
    public virtual int CatCapacity => 0;
    public virtual long HealingPerHour => 0;
    public virtual int DailyCount => 0;
    public virtual int ConcurrentCount => 0;
    public virtual int ShowCount => 0;
    public virtual Reward? Reward => null;
    public virtual IReadOnlyList<int>? RequestRewardPoints => null;
    public virtual int DailyPremiumReward => 0;
    public virtual decimal LongTermCoinsRewardMultiplier => 1;
    public virtual decimal LongTermMaterialsRewardMultiplier => 1;
    public virtual decimal LongTermFoodRewardMultiplier => 1;
    public virtual decimal DailyCoinsRewardMultiplier => 1;
    public virtual decimal DailyFoodRewardMultiplier => 1;
    public virtual decimal DailyMaterialsRewardMultiplier => 1;

    /// <summary>Copies the numbers of the design data for one building, or creates default ones.</summary>
    public static BuildingUpgradeMetrics Create(BuildingUpgradeMetrics? metrics, Building building)
    {
        var copy = (BuildingUpgradeMetrics?)metrics?.MemberwiseClone() ?? new();
        copy.Building = building;
        return copy;
    }

    /// <summary>The numbers that screens show for this level, compared with the next and the last level.</summary>
    public virtual IEnumerable<State> GetMetrics()
    {
        if (Building.Item.InitialState.Next is not null) yield return GetLevelMetric();
    }

    protected State GetLevelMetric()
    {
        var state = Building.State;
        return new(MetricName.Level, state.Level, state.NextUpgrade?.Level ?? state.Level, Building.Item.GetLastUpgrade().Level);
    }

    protected State GetMetric(MetricName name, Func<BuildingUpgradeMetrics, long> value)
    {
        var next = Building.State.NextUpgrade?.Metrics ?? this;
        return new(name, value(this), value(next), value(Building.Item.GetLastUpgrade().Metrics ?? this));
    }

    public enum MetricName
    {
        Level = 0,
        ResourceCapacity = 1,
        ResourceIncome = 2,
        CatCapacity = 3,
        CatHealingRate = 4,
        GenRequestDailyCount = 5,
        GenRequestConcurrentCount = 6,
        TownHallDailyReward = 7,
    }

    /// <summary>One number at the current, the next and the last level.</summary>
    public readonly record struct State(MetricName Name, long Current, long Next, long Max, bool IncludeBonus = false)
    {
        public State(MetricName name, long current, long next, long max,
            TextId infoId, TextId upgradeId) : this(name, current, next, max) =>
            (InfoId, UpgradeId) = (infoId, upgradeId);

        public TextId InfoId { get; }
        public TextId UpgradeId { get; }
        public bool HasId => InfoId.HasValue || UpgradeId.HasValue;
    }
}
