using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>How much a storage can hold. Its income per hour is only used to calculate the resource's price in premium currency.</summary>
[ProtoContract(228)]
[ProtoInclude(102)]
public sealed class StorageMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _resourceCapacity;
    [ProtoMember(2)] private long _incomePerHour;

    public override long ResourceCapacity => _resourceCapacity;
    public override long IncomePerHour => _incomePerHour;

    public override IEnumerable<State> GetMetrics()
    {
        yield return GetLevelMetric();
        yield return GetMetric(MetricName.ResourceCapacity, metrics => metrics.ResourceCapacity);
    }
}
