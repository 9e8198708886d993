using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(280)]
public class BoolMessage
{
    [ProtoMember(1)] private bool _value;
}
