using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc;

[ProtoContract(155)]
public class PrepareBatchCall
{
    [ProtoMember(1)] public CommandBatch CommandBatch { get; private set; }
}
