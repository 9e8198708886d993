using Game.Protobuf;
using Shared.Platform.Execution;
using Shared.Platform.Logger;

namespace Shared.App.Rpc;

/// <summary>Tells the caller why its call failed. Only the log gets the whole exception.</summary>
[ProtoContract(281)]
public class ErrorMessage : IRpcMessage
{
    public ErrorMessage() { }

    public ErrorMessage(Exception reason)
    {
        if (!ExecGuaranteeException.IsDuplicate(reason)) Log.Error(reason);
        Error = reason.GetBaseException().Message;
    }

    [ProtoMember(1)] public string? Error { get; private set; }

    public object? Value => null;
}
