using Game.Protobuf;
using Shared.Models;
using Shared.Utilities;

namespace Shared.GameArea.Area;

/// <summary>The ground of a town, stored row by row: the cell (x, y) has the index x + y * <see cref="Width"/>.</summary>
[ProtoContract(143)]
public class GridCellsData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Width { get; private set; }
    [ProtoMember(3)] public int Height { get; private set; }

    /// <summary>The x coordinate of the first cell, counted in cells from the middle of the town.</summary>
    [ProtoMember(4)] public int OffsetX { get; private set; }
    [ProtoMember(5)] public int OffsetY { get; private set; }

    /// <summary>One byte for each cell, compressed and encoded as Base64, like the next two members.</summary>
    [ProtoMember(6)] public string? CellStatesCompressed { get; private set; }
    [ProtoMember(7)] public string? CellIdsCompressed { get; set; }
    [ProtoMember(8)] public string? CellHeightsCompressed { get; set; }

    public CellState[] CellStates { get; private set; } = [];

    /// <summary>For each cell, the id of its expansion.</summary>
    public byte[] CellIds { get; private set; } = [];
    public byte[] CellHeights { get; private set; } = [];

    [ProtoDeserialized]
    private void Deserialized()
    {
        CellStates = Array.ConvertAll(Expand(CellStatesCompressed), state => (CellState)state);
        CellIds = Expand(CellIdsCompressed);
        CellHeights = Expand(CellHeightsCompressed);
    }

    /// <summary>Decompresses the values of the cells. Throws if they are missing, because then the record is damaged.</summary>
    private static byte[] Expand(string? cells) => CompressionUtils.Decompress(Convert.FromBase64String(cells!));
}
