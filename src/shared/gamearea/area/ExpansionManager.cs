using Game.Protobuf;

namespace Shared.GameArea.Area;

[ProtoContract(200)]
public class ExpansionManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Expansion> _expansions = [];

    [ProtoDeserialized]
    public void Initialize()
    {
    }
}
