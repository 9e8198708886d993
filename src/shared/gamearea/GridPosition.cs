using Game.Protobuf;

namespace Shared.GameArea;

[ProtoContract(57)]
public struct GridPosition
{
    [ProtoMember(1)] public int X { get; set; }
    [ProtoMember(2)] public int Y { get; set; }
}
