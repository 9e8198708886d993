using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(274)]
public class RpcFarewell
{
}
