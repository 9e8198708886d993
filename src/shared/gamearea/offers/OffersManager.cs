using Game.Protobuf;
using Shared.Game.Commands;
using Shared.Utilities;

namespace Shared.GameArea.Offers;

[ProtoContract(86)]
public class OffersManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(2)] private List<OfferData> _activeOffers;
    [ProtoMember(3)] private Rand _random;
    [ProtoMember(4)] private bool _isActivated;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(340)]
    [ProtoInclude(456)]
    public class Purchase : Command
    {
        [ProtoMember(1)] public OfferData Model { get; private set; }
    }
}
