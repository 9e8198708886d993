using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea;

[ProtoContract(59)]
public class ItemInventory
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private ItemArray _inventoryItems = new();

    [ProtoContract(89)]
    [ProtoInclude(451)]
    public class ExchangeItems : Command
    {
        [ProtoMember(1)] private ItemArray _items;
    }

    [ProtoContract(221)]
    [ProtoInclude(450)]
    public class DropItem : Command
    {
        [ProtoMember(1)] private Item _item;
    }
}
