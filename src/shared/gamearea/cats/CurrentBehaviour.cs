using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(109)]
public class CurrentBehaviour
{
    [ProtoMember(1)] public CatAction Action { get; set; }
    [ProtoMember(2)] public int Weight { get; set; }
    [ProtoMember(3)] public int Interval { get; set; }
}
