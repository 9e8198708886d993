using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(227)]
[ProtoInclude(101)]
public class CatHouseMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private int _catCapacity;
}
