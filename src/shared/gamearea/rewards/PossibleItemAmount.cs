using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Rewards;

[ProtoContract(234)]
public class PossibleItemAmount
{
    [ProtoMember(1)] public Item Item { get; private set; }
    [ProtoMember(2)] public int MinAmount { get; private set; }
    [ProtoMember(3)] public int MaxAmount { get; private set; }
}
