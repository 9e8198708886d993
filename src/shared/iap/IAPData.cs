using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.IAP;

/// <summary>A product that the store sells for money.</summary>
[ProtoContract(51)]
public class IAPData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    [ProtoMember(5)] public AssetRef Prefab { get; private set; }
    [ProtoMember(6)] public string? GoogleProductID { get; set; }
    [ProtoMember(7)] public IAPType ProductType { get; private set; }

    /// <summary>The price in US dollars.</summary>
    [ProtoMember(8)] public decimal Price { get; private set; }

    /// <summary>The items that the player gets. For a special pack, these include the token of its cat.</summary>
    [ProtoMember(9)] public ItemArray Items { get; private set; }

    /// <summary>The discount in per cent.</summary>
    [ProtoMember(11)] public int Discount { get; private set; }

    /// <summary>The premium currency that the player would get for the same money without the discount.</summary>
    [ProtoMember(12)] public int Amount { get; private set; }
    [ProtoMember(13)] public ModelType ModelType { get; set; }
    [ProtoMember(16)] public string? AppleProductID { get; set; }

    /// <summary>The product's id in the store.</summary>
    public string? ProductID => GoogleProductID;
}
