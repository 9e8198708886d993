using Game.Protobuf;

namespace Shared.Tutorial;

[ProtoContract(342)]
public class ViewMark
{
    [ProtoMember(1)] public string Name { get; private set; }
    [ProtoMember(2)] public int Count { get; private set; }
}
