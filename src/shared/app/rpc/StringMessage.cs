/*
 * Carries a text as a successful answer: the client's filter returns Value, since Error is null.
 */
using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(270)]
public class StringMessage : IRpcMessage
{
    public StringMessage() { }
    public StringMessage(string value) => _value = value;

    [ProtoMember(1)] private string _value;

    public object? Value => _value;
    public string? Error => null;
}
