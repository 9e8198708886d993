using Game.Protobuf;

namespace Shared.GameArea.Area;

[ProtoContract(142)]
[ProtoInclude(107)]
public class GridCells : GameAreaUnit
{
    [ProtoMember(1)] public GridCellsData Data { get; private set; }

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
