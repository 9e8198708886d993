using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(115)]
public struct CatPosition
{
    [ProtoMember(1)] public decimal X { get; set; }
    [ProtoMember(2)] public decimal Y { get; set; }
    [ProtoMember(3)] public decimal Z { get; set; }
}
