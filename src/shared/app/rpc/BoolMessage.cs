/*
 * Answers a call with a yes or no; false is a result, not an error.
 */
using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(280)]
public class BoolMessage : IRpcMessage
{
    public BoolMessage() { }
    public BoolMessage(bool value) => _value = value;

    [ProtoMember(1)] private bool _value;

    public object? Value => _value;
    public string? Error => null;
}
