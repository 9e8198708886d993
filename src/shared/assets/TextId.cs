using Game.Protobuf;

namespace Shared.Assets;

[ProtoContract(148)]
public struct TextId
{
    [ProtoMember(1)] public string Key { get; set; }
    [ProtoMember(2)] public decimal? Count { get; set; }
}
