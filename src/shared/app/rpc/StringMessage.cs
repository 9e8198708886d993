using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(270)]
public class StringMessage
{
    [ProtoMember(1)] private string _value;
}
