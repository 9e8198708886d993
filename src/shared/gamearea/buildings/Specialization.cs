using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(138)]
public class Specialization
{
    [ProtoMember(1)] private UnitRef<Building> _buildingRef;
}
