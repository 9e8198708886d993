using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(136)]
public class BuildingManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Building> _buildings;

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
