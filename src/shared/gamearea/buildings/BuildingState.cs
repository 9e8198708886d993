using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

[ProtoContract(137)]
public class BuildingState
{
    [ProtoMember(1)] private GameAreaTimer _timer;
    [ProtoMember(2)] private State _state;
    [ProtoMember(3)] private UnitRef<Building> _unitRef;
    [ProtoMember(4)] private BuildingUpgradeData _upgrade;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(182)]
    [ProtoInclude(203)]
    public class Upgrade : Command
    {
        [ProtoMember(1)] private long _unitId;
    }

    [ProtoContract(183)]
    [ProtoInclude(204)]
    public class Finish : Command
    {
        [ProtoMember(1)] private long _unitId;
    }

    [Flags]
    public enum State
    {
        None = 0,
        UnderConstruction = 1,
        UnderUpgrade = 2,
        ConstructionCompleted = 4,
    }
}
