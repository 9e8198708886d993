using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(226)]
[ProtoInclude(100)]
public class ExtractionMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _incomePerHour;
    [ProtoMember(2)] private long _resourceCapacity;
}
