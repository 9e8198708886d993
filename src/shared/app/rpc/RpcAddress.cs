using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(279)]
public class RpcAddress
{
    [ProtoMember(1)] public string Host { get; private set; }
    [ProtoMember(2)] public int Port { get; private set; }
}
