using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc;

/// <summary>Asks the server to run the commands that the player's device has already run.</summary>
[ProtoContract(154)]
public class ExecuteBatchCall
{
    public ExecuteBatchCall() { }
    public ExecuteBatchCall(CommandBatch commandBatch) => CommandBatch = commandBatch;

    [ProtoMember(1)] public CommandBatch CommandBatch { get; private set; }
}
