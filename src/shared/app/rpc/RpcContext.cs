using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(282)]
public class RpcContext
{
    [ProtoMember(1)] public DateTime Time { get; set; }
    [ProtoMember(3)] private int _updatePolicy;
}
