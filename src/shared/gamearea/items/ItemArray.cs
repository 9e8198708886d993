using Game.Protobuf;

namespace Shared.GameArea.Items;

[ProtoContract(96)]
public class ItemArray
{
    [ProtoMember(1)] private List<ItemAmount> list = [];
}
