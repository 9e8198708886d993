using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(123)]
public class Energy
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private long _energyLost;
    [ProtoMember(3)] private DateTime _startRestorationTime;
    [ProtoMember(4)] private long _restorationEnergyBonus;

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
