using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>Where a building stands: the lowest corner of its ground, and how it is turned.</summary>
[ProtoContract(134)]
public struct BuildingParams(GridPosition gridPosition, GridRotation gridRotation)
{
    [ProtoMember(1)] public GridPosition GridPosition { get; set; } = gridPosition;
    [ProtoMember(2)] public GridRotation GridRotation { get; set; } = gridRotation;
}
