using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(281)]
public class ErrorMessage
{
    [ProtoMember(1)] public string Error { get; private set; }
}
