using Game.Protobuf;

namespace Shared.GameArea;

[ProtoContract(58)]
public struct IntColor
{
    [ProtoMember(1)] public int R { get; set; }
    [ProtoMember(2)] public int G { get; set; }
    [ProtoMember(3)] public int B { get; set; }
}
