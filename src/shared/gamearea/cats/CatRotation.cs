using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(116)]
public struct CatRotation
{
    [ProtoMember(1)] public decimal X { get; set; }
    [ProtoMember(2)] public decimal Y { get; set; }
    [ProtoMember(3)] public decimal Z { get; set; }
    [ProtoMember(4)] public decimal W { get; set; }
}
