using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Buildings;

namespace Shared.GameArea.Cats;

[ProtoContract(204)]
[ProtoInclude(130)]
public class Cat : GameAreaUnit
{
    [ProtoMember(1)] public CatData Data { get; private set; }
    [ProtoMember(2)] public string Name { get; private set; }
    [ProtoMember(3)] public CatActivity Activity { get; private set; }
    [ProtoMember(4)] public Energy Energy { get; private set; }
    [ProtoMember(5)] public Level Level { get; private set; }
    [ProtoMember(6)] public Skills Skills { get; private set; }
    [ProtoMember(8)] private UnitRef<Building> _house;

    public Building? House => _house.GetUnitOrDefault();

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(205)]
    [ProtoInclude(150)]
    public class Summon : Command
    {
        [ProtoMember(1)] private CatData _data;
        [ProtoMember(2)] private long _buildingUnitId;

        public Cat Cat { get; private set; }
    }

    [ProtoContract(214)]
    [ProtoInclude(151)]
    public class ChangeName : Command
    {
        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private string _name;
    }
}
