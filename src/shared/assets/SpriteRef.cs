using Game.Protobuf;

namespace Shared.Assets;

[ProtoContract(147)]
public struct SpriteRef
{
    [ProtoMember(1)] public string Path { get; set; }
    [ProtoMember(2)] public string BundleId { get; set; }
}
