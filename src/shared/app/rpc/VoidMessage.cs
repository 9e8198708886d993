using Game.Protobuf;

namespace Shared.App.Rpc;

/// <summary>The call is done.</summary>
[ProtoContract(186)]
public class VoidMessage : IRpcMessage
{
    public object? Value => null;
    public string? Error => null;
}
