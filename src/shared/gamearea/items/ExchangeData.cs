using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Items;

[ProtoContract(94)]
public class ExchangeData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public ExchangeType Type { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    [ProtoMember(5)] public AssetRef Prefab { get; private set; }
    [ProtoMember(6)] public int Discount { get; private set; }
    [ProtoMember(7)] public int Price { get; private set; }
    [ProtoMember(8)] public ItemAmount DiscountPrice { get; private set; }
    [ProtoMember(9)] public int FillPercentage { get; private set; }
    [ProtoMember(10)] public ItemArray Pack { get; private set; }
}
