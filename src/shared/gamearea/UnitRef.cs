using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>Names a unit of the town by its id; 0 names none.</summary>
[ProtoConverter(nameof(UnitId))]
public readonly struct UnitRef(long unitId, GameAreaState? gameArea)
{
    private readonly GameAreaState? _gameArea = gameArea;

    public long UnitId { get; } = unitId;
    public bool IsValid => UnitId != 0;
}

/// <summary>The same, for a unit of one kind.</summary>
[ProtoConverter(nameof(UnitId))]
public readonly struct UnitRef<T>(long unitId, GameAreaState? gameArea) where T : class
{
    private readonly GameAreaState? _gameArea = gameArea;

    public long UnitId { get; } = unitId;
    public bool IsValid => UnitId != 0;
}
