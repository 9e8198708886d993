using Game.Protobuf;
using Shared.App.Model;

namespace Shared.App.Rpc;

[ProtoContract(149)]
public class RpcHandshake
{
    [ProtoMember(1)] public PlayerCredentials Credentials { get; private set; }
    [ProtoMember(3)] public PlayerProgress Progress { get; private set; }
    [ProtoMember(4)] private string _iosVersion;
    [ProtoMember(5)] private string _androidVersion;
}
