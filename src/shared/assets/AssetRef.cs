using Game.Protobuf;

namespace Shared.Assets;

[ProtoContract(146)]
public struct AssetRef
{
    [ProtoMember(1)] public string Path { get; set; }
    [ProtoMember(2)] public string BundleId { get; set; }
}
