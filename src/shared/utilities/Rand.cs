using Game.Protobuf;

namespace Shared.Utilities;

[ProtoContract(1)]
public class Rand
{
    [ProtoMember(1)] private ulong state;
    [ProtoMember(2)] private ulong sequence;
}
