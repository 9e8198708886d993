using Game.Protobuf;

namespace Shared.App.Rpc;

/// <summary>The answer to a successful call that returns no value.</summary>
[ProtoContract(186)]
public class VoidMessage : IRpcMessage
{
    public object? Value => null;
    public string? Error => null;
}
