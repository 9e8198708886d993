using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Items;

[ProtoContract(97)]
[ProtoInclude(104)]
public class PurchaseProductCommand : Command
{
    [ProtoMember(1)] public string Source { get; private set; }
    [ProtoMember(3)] public string ProductId { get; private set; }
}
