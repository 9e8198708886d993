using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(121)]
public class CatsManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Cat> _cats = [];
}
