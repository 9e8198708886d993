using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(123)]
public class Energy
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private long _energyLost;
    [ProtoMember(3)] private DateTime _startRestorationTime;
    [ProtoMember(4)] private long _restorationEnergyBonus;

    public long Total => _unitRef.Unit.Level.MaxEnergy;

    internal void SetEnergy(long value)
    {
        _startRestorationTime = _unitRef.Unit.GameArea.CurrentTime;
        _energyLost = Math.Max(0, Total - value);
    }

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
