using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>How much of a resource a building produces per hour, and how much of it the building can hold.</summary>
[ProtoContract(226)]
[ProtoInclude(100)]
public sealed class ExtractionMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _incomePerHour;
    [ProtoMember(2)] private long _resourceCapacity;

    public override long ResourceCapacity => _resourceCapacity;
    public override long IncomePerHour => _incomePerHour;

    public override IEnumerable<State> GetMetrics()
    {
        yield return GetLevelMetric();
        yield return GetMetric(MetricName.ResourceCapacity, metrics => metrics.ResourceCapacity);
        yield return GetMetric(MetricName.ResourceIncome, metrics => metrics.IncomePerHour);
    }
}
