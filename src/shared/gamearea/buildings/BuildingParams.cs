using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The position and rotation of a building. The position is that of its cell with the lowest X and Y.</summary>
[ProtoContract(134)]
public struct BuildingParams(GridPosition gridPosition, GridRotation gridRotation)
{
    [ProtoMember(1)] public GridPosition GridPosition { get; set; } = gridPosition;
    [ProtoMember(2)] public GridRotation GridRotation { get; set; } = gridRotation;
}
