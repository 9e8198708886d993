using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Items;

/// <summary>An offer of the shop for premium currency: a pack of items, or the resource that fills a storage.</summary>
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

    /// <summary>The price of a pack.</summary>
    [ProtoMember(8)] public ItemAmount DiscountPrice { get; private set; }

    /// <summary>The part of the storage that a purchase fills, in per cent. 100 means that the purchase fills it up.</summary>
    [ProtoMember(9)] public int FillPercentage { get; private set; }

    /// <summary>The items of a pack. For an offer that fills a storage, the first item is the resource.</summary>
    [ProtoMember(10)] public ItemArray Pack { get; private set; }

    /// <summary>Returns how much of the resource a purchase would give now, and its price. Null for a pack.</summary>
    public ExchangeResourceInfo? GetExchangeResourceInfo(GameAreaState gameArea) =>
        Type is ExchangeType.None or ExchangeType.Pack ? null : new(this, gameArea);
}
