using Game.Protobuf;

namespace Shared.App.Model;

[ProtoContract(242)]
public class PlayerProgress
{
    [ProtoMember(1)] public string PlayerId { get; private set; }
    [ProtoMember(2)] public PlayerCredentials Source { get; private set; }
}
