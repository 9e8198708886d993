using Game.Protobuf;

namespace Shared.GameArea;

[ProtoContract(6)]
public class GameAreaUnit : IGameAreaUnit
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] public long Id { get; private set; }
    [ProtoMember(2)] public bool IsDestroyed { get; private set; }
    [ProtoMember(3)] private UnitRef parent;

    [ProtoDeserialized]
    private void Deserialized()
    {
    }
}
