using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.Models;

namespace Shared.GameArea.Offers;

/// <summary>An offer of a cat's tokens for premium currency.</summary>
[ProtoContract(85)]
public class OfferData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public OfferType Type { get; private set; }
    [ProtoMember(3)] public CatData CatModel { get; private set; }

    /// <summary>The discount in per cent.</summary>
    [ProtoMember(4)] public int Discount { get; private set; }
    [ProtoMember(5)] public int Weight { get; private set; }
}
