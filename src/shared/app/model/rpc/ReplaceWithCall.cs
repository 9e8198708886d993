using Game.Protobuf;

namespace Shared.App.Model.Rpc;

[ProtoContract(243)]
public class ReplaceWithCall
{
    [ProtoMember(1)] public PlayerCredentials ActualPlayer { get; private set; }
}
