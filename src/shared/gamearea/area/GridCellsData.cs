using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Area;

[ProtoContract(143)]
public class GridCellsData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Width { get; private set; }
    [ProtoMember(3)] public int Height { get; private set; }
    [ProtoMember(4)] public int OffsetX { get; private set; }
    [ProtoMember(5)] public int OffsetY { get; private set; }
    [ProtoMember(6)] public string CellStatesCompressed { get; private set; }
    [ProtoMember(7)] public string CellIdsCompressed { get; set; }
    [ProtoMember(8)] public string CellHeightsCompressed { get; set; }

    [ProtoDeserialized]
    private void Deserialized()
    {
    }
}
