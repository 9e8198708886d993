using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

[ProtoContract(135)]
[ProtoInclude(102)]
public class Building : GameAreaUnit
{
    [ProtoMember(1)] public BuildingItem Item { get; private set; }
    [ProtoMember(2)] public GridPosition Position { get; private set; }
    [ProtoMember(3)] public GridRotation Rotation { get; private set; }
    [ProtoMember(4)] private BuildingState _state;
    [ProtoMember(5)] private Specialization _specialization;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(179)]
    [ProtoInclude(200)]
    public class Purchase : Command
    {
        [ProtoMember(1)] private BuildingItem _item;
        [ProtoMember(2)] private BuildingParams _params;
    }

    [ProtoContract(180)]
    [ProtoInclude(201)]
    public class Place : Command
    {
        [ProtoMember(1)] private BuildingItem _item;
        [ProtoMember(2)] private BuildingParams _params;
    }

    [ProtoContract(181)]
    [ProtoInclude(202)]
    public class Manipulate : Command
    {
        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private GridPosition _position;
        [ProtoMember(3)] private GridRotation _rotation;
    }
}
