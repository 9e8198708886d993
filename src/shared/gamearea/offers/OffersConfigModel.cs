using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Offers;

/// <summary>How many offers there are a day, and which there can be.</summary>
[ProtoContract(339)]
public class OffersConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Amount { get; private set; }

    /// <summary>How many of them have a discount.</summary>
    [ProtoMember(3)] public int ReservedForDiscount { get; private set; }
    [ProtoMember(4)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(5)] private OfferData[]? _offerModels;

    public IReadOnlyList<OfferData> OfferModels => _offerModels ?? [];
}
