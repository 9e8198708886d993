using Game.Protobuf;

namespace Shared.App.Rpc;

/// <summary>The server ends the session, for instance because the game was opened on another device.</summary>
[ProtoContract(274)]
public class RpcFarewell : IRpcMessage
{
    public object? Value => this;
    public string? Error => null;
}
