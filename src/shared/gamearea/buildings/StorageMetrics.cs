using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(228)]
[ProtoInclude(102)]
public class StorageMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _resourceCapacity;
    [ProtoMember(2)] private long _incomePerHour;
}
