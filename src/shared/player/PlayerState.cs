using Game.Protobuf;
using Shared.GameArea;

namespace Shared.Player;

[ProtoContract(38)]
public class PlayerState
{
    [ProtoMember(1)] public PlayerProfile Profile { get; private set; }
    [ProtoMember(2)] public GameAreaState GameArea { get; private set; }

    [ProtoDeserialize]
    private void Deserialize(IProtoContext context) => context.SetReference(nameof(PlayerState), this);

    [ProtoDeserialized]
    private void Deserialized(IProtoContext context) => context.SetReference(nameof(PlayerState), null);
}
