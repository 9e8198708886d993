using Game.Protobuf;

namespace Shared.GameArea.Items;

[ProtoContract(95)]
public class ItemAmount
{
    [ProtoMember(1)] public Item Item { get; set; }
    [ProtoMember(2)] public long Amount { get; set; }
}
