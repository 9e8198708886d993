using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Offers;

[ProtoContract(339)]
public class OffersConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Amount { get; private set; }
    [ProtoMember(3)] public int ReservedForDiscount { get; private set; }
    [ProtoMember(4)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(5)] private OfferData[] _offerModels;
}
