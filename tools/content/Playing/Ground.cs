using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing;

/// <summary>Finds where a new building can stand, as the town shows it: on free land, with a way round it.</summary>
public sealed class Ground(GameAreaState area)
{
    private GridCells Grid => area.Area.GridCells;

    public BuildingParams? PlaceFor(BuildingItem building)
    {
        Grid.ResetCellState(CellState.Occupied);
        foreach (var standing in area.Buildings)
            foreach (var (x, y) in Cells(Footprint(standing.Position, standing.Item)))
                if (Grid.IsInGridBounds(x, y)) Grid.SetCellState(x, y, CellState.Occupied, true);

        // From the middle outwards, because that is where a town grows.
        var middle = new GridPosition(Grid.Data.Width / 2, Grid.Data.Height / 2);
        return (from y in Enumerable.Range(0, Grid.Data.Height)
                from x in Enumerable.Range(0, Grid.Data.Width)
                let corner = new GridPosition(x, y)
                let cells = Footprint(corner, building)
                where Grid.IsAreaFree(cells) && Cells(Around(cells)).All(cell => !Grid.IsCellOccupied(cell.X, cell.Y))
                orderby Math.Abs(x - middle.X) + Math.Abs(y - middle.Y)
                select (BuildingParams?)new BuildingParams(corner, GridRotation.Rotate0)).FirstOrDefault();
    }

    private static GridBounds Footprint(GridPosition corner, BuildingItem building) => new(corner, new(corner.X + building.SizeX - 1, corner.Y + building.SizeY - 1));
    private static GridBounds Around(GridBounds cells) => new(new(cells.Min.X - 1, cells.Min.Y - 1), new(cells.Max.X + 1, cells.Max.Y + 1));

    private static IEnumerable<(int X, int Y)> Cells(GridBounds bounds) =>
        from y in Enumerable.Range(bounds.Min.Y, bounds.Max.Y - bounds.Min.Y + 1)
        from x in Enumerable.Range(bounds.Min.X, bounds.Max.X - bounds.Min.X + 1)
        select (x, y);
}
