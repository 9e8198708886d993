using Game.Protobuf;

namespace Shared.App.Rpc;

/// <summary>Lets a server tell the client its time, and whether the client must be updated. Moxa's own server doesn't send it.</summary>
[ProtoContract(282)]
public class RpcContext : IRpcMessage
{
    public RpcContext() { }
    public RpcContext(UpdatePolicy updatePolicy) => _updatePolicy = (int)updatePolicy;

    [ProtoMember(1)] public DateTime Time { get; set; }

    // A missing policy is read as 0, which is Soft, so "no update" needs a value of its own.
    [ProtoMember(3)] private int _updatePolicy;

    public UpdatePolicy UpdatePolicy => (UpdatePolicy)_updatePolicy;
    public object? Value => this;
    public string? Error => null;
}
