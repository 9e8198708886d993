using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The number of cats that can live in a house.</summary>
[ProtoContract(227)]
[ProtoInclude(101)]
public sealed class CatHouseMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private int _catCapacity;

    public override int CatCapacity => _catCapacity;

    public override IEnumerable<State> GetMetrics()
    {
        yield return GetLevelMetric();
        yield return GetMetric(MetricName.CatCapacity, metrics => metrics.CatCapacity);
    }
}
