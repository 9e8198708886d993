using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The position and rotation of a building. The position is the lowest corner of its cells.</summary>
[ProtoContract(134)]
public struct BuildingParams(GridPosition gridPosition, GridRotation gridRotation)
{
    [ProtoMember(1)] public GridPosition GridPosition { get; set; } = gridPosition;
    [ProtoMember(2)] public GridRotation GridRotation { get; set; } = gridRotation;
}
