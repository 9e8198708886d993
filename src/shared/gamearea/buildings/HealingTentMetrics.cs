using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(229)]
[ProtoInclude(103)]
public class HealingTentMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private long _healingPerHour;
}
