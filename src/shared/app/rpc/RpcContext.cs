using Game.Protobuf;

namespace Shared.App.Rpc;

/// <summary>A server may say with it what time it is there, and whether the client has to be updated. Ours has no need to.</summary>
[ProtoContract(282)]
public class RpcContext : IRpcMessage
{
    public RpcContext() { }
    public RpcContext(UpdatePolicy updatePolicy) => _updatePolicy = (int)updatePolicy;

    [ProtoMember(1)] public DateTime Time { get; set; }

    // A policy that is left out is read as 0, which is Soft: "no update" has to be said.
    [ProtoMember(3)] private int _updatePolicy;

    public UpdatePolicy UpdatePolicy => (UpdatePolicy)_updatePolicy;
    public object? Value => this;
    public string? Error => null;
}
