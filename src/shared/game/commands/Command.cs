using Game.Protobuf;

namespace Shared.Game.Commands;

[ProtoContract(90)]
public abstract class Command
{
    [ProtoMember(1)] public string Checksum { get; set; }
    [ProtoMember(2)] public DateTime GameAreaTime { get; set; }
    [ProtoMember(3)] public long SequenceNumber { get; set; }
    [ProtoMember(4)] public string Sign { get; set; }
}
