using Game.Protobuf;

namespace Shared.Game.Commands;

[ProtoContract(145)]
public class CommandBatch
{
    [ProtoMember(1)] public CommandPack[] Commands { get; private set; } = [];
    [ProtoMember(2)] public string ModelVersion { get; private set; }
}
