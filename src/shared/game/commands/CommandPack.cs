using Game.Protobuf;

namespace Shared.Game.Commands;

[ProtoContract(144)]
public class CommandPack
{
    [ProtoMember(1)] public byte[] Data { get; private set; }
    [ProtoMember(2)] public string Type { get; private set; }
    [ProtoMember(3)] public string Id { get; private set; }
}
