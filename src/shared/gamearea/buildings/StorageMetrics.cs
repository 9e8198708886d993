using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>How much a storage takes. Its income only sets the price of the resource in premium currency.</summary>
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
