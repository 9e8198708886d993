using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Cats;

[ProtoContract(124)]
public class Level
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private CatLevelData _current;

    public int Value => _current.Level;
    public long MaxEnergy => _current.MaxEnergy;
    public long RestoreEnergyPerHour => _current.RestoreEnergyPerHour;

    /// <summary>What the cat's profession is worth to the town at this level.</summary>
    public int GetCityBonus() => _current.GetBonus(_unitRef.Unit.Data.Profession);

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(174)]
    [ProtoInclude(152)]
    public class Upgrade : Command
    {
        [ProtoMember(1)] private long _unitId;
    }
}
