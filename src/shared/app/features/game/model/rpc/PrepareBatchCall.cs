using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc;

/// <summary>Asks for consent to commands before they run.</summary>
[ProtoContract(155)]
public class PrepareBatchCall
{
    public PrepareBatchCall() { }
    public PrepareBatchCall(CommandBatch commandBatch) => CommandBatch = commandBatch;

    [ProtoMember(1)] public CommandBatch CommandBatch { get; private set; }
}
