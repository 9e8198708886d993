using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The energy per hour that the healing tent adds to the recovery of each cat.</summary>
[ProtoContract(229)]
[ProtoInclude(103)]
public sealed class HealingTentMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _healingPerHour;

    public override long HealingPerHour => _healingPerHour;

    public override IEnumerable<State> GetMetrics()
    {
        yield return GetLevelMetric();
        yield return GetMetric(MetricName.CatHealingRate, metrics => metrics.HealingPerHour);
    }
}
