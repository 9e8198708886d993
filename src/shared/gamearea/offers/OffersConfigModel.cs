using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Offers;

/// <summary>The number of offers per day, and all offers from which they are drawn.</summary>
[ProtoContract(339)]
public class OffersConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Amount { get; private set; }

    /// <summary>The number of offers per day that have a discount.</summary>
    [ProtoMember(3)] public int ReservedForDiscount { get; private set; }
    [ProtoMember(4)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(5)] private OfferData[]? _offerModels;

    public IReadOnlyList<OfferData> OfferModels => _offerModels ?? [];
}
