using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc;

[ProtoContract(154)]
public class ExecuteBatchCall
{
    [ProtoMember(1)] public CommandBatch CommandBatch { get; private set; }
}
