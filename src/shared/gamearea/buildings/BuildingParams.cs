using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(134)]
public struct BuildingParams
{
    [ProtoMember(1)] public GridPosition GridPosition { get; set; }
    [ProtoMember(2)] public GridRotation GridRotation { get; set; }
}
