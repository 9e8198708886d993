using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc;

/// <summary>Asks the server to approve commands that the player's device is about to run.</summary>
[ProtoContract(155)]
public class PrepareBatchCall
{
    public PrepareBatchCall() { }
    public PrepareBatchCall(CommandBatch commandBatch) => CommandBatch = commandBatch;

    [ProtoMember(1)] public CommandBatch CommandBatch { get; private set; }
}
