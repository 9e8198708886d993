using Game.Gameboard;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing;

/// <summary>The free land of a town, for a player who is placing a building.</summary>
public sealed class Ground
{
    private readonly GameAreaState _area;
    private readonly GridCells _grid;

    public Ground(GameAreaState area, Building? inHand = null)
    {
        (_area, _grid) = (area, area.Area.GridCells);
        _grid.ResetCellState(CellState.Occupied);
        foreach (var standing in area.Buildings)
            if (standing != inHand)
                foreach (var (x, y) in Cells(standing.Item, new(standing.Position, standing.Rotation)))
                    _grid.SetCellState(x, y, CellState.Occupied, true);
    }

    public bool IsFree(BuildingItem building, BuildingParams place) => _grid.IsAreaFree(Footprint(building, place));

    /// <summary>
    /// The first free place for the building in the town's plan. If there is none, a place near the middle with free cells all around, if
    /// possible off the paths and off the planned places of other buildings.
    /// </summary>
    public BuildingParams? PlaceFor(BuildingItem building)
    {
        foreach (var place in TownPlan.Places[building.Name])
            if (IsFree(building, place)) return place;

        var planned = _area.Config.Buildings.SelectMany(item => TownPlan.Places[item.Name].SelectMany(place => Cells(item, place)))
            .ToHashSet();
        var middle = new GridPosition(_grid.Data.Width / 2, _grid.Data.Height / 2);
        return (from y in Enumerable.Range(0, _grid.Data.Height)
                from x in Enumerable.Range(0, _grid.Data.Width)
                let place = new BuildingParams(new(x, y), GridRotation.Rotate0)
                let cells = Footprint(building, place)
                where _grid.IsAreaFree(cells) && !Cells(Around(cells)).Any(cell => _grid.IsCellOccupied(cell.X, cell.Y))
                orderby Paving.IsUnder(cells),
                    Cells(cells).Any(planned.Contains),
                    Math.Abs(x - middle.X) + Math.Abs(y - middle.Y)
                select (BuildingParams?)place).FirstOrDefault();
    }

    /// <summary>The cells that a building covers.</summary>
    public static GridBounds Footprint(BuildingItem building, BuildingParams place)
    {
        var (wide, deep) = place.GridRotation.IsVertical ? (building.SizeY, building.SizeX) : (building.SizeX, building.SizeY);
        return GridExtensions.CellsFrom(place.GridPosition, wide, deep);
    }

    private static GridBounds Around(GridBounds cells) => new(new(cells.Min.X - 1, cells.Min.Y - 1), new(cells.Max.X + 1, cells.Max.Y + 1));

    private static IEnumerable<(int X, int Y)> Cells(BuildingItem building, BuildingParams place) => Cells(Footprint(building, place));

    private static IEnumerable<(int X, int Y)> Cells(GridBounds bounds) =>
        from y in Enumerable.Range(bounds.Min.Y, bounds.Max.Y - bounds.Min.Y + 1)
        from x in Enumerable.Range(bounds.Min.X, bounds.Max.X - bounds.Min.X + 1)
        select (x, y);
}
