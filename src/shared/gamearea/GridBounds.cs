using Game.Protobuf;

namespace Shared.GameArea;

[ProtoContract(56)]
public struct GridBounds
{
    [ProtoMember(1)] public GridPosition Min { get; set; }
    [ProtoMember(2)] public GridPosition Max { get; set; }
}
