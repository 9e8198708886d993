using Game.Protobuf;

namespace Shared.App.Model.Rpc;

[ProtoContract(269)]
public class MoveToCall
{
    [ProtoMember(1)] public PlayerCredentials ObsoletePlayer { get; private set; }
}
