using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.Utilities;

namespace Shared.IAP;

[ProtoContract(217)]
public class PurchaseManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<IAPData> _packs;
    [ProtoMember(2)] private ModelType _currentPackType = ModelType.StarterPack;
    [ProtoMember(3)] private int _dayCounter;
    [ProtoMember(4)] private Rand _random;
    [ProtoMember(5)] private List<IAPData> _initialPacks;
    [ProtoMember(6)] private bool _isActivated;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(345)]
    [ProtoInclude(105)]
    public class NotifyPurchase : Command
    {
        [ProtoMember(1)] public IAPData Model { get; private set; }
    }
}
