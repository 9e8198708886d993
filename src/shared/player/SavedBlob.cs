using Game.Protobuf;

namespace Shared.Player;

[ProtoContract(39)]
public class SavedBlob
{
    [ProtoMember(1)] public byte[] Data { get; private set; }
    [ProtoMember(2)] public bool IsCompressed { get; private set; }
    [ProtoMember(4)] public string ModelVersion { get; private set; }
}
