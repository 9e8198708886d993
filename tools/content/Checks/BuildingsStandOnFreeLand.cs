/*
 * Checks the sizes of all buildings first, then lays the initial buildings of the game on the
 * first grid, one after the other. Each is turned into a list of cell indices, which are looked up
 * in the unpacked maps of states and ids and in the cells taken so far.
 */
using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>The buildings of a new town stand on land, don't overlap, and each of them is within a single expansion.</summary>
public sealed class BuildingsStandOnFreeLand : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var building in contents.Design.All<BuildingItem>())
            if (building.Number(nameof(BuildingItem.SizeX)) < 1 || building.Number(nameof(BuildingItem.SizeY)) < 1)
                yield return building.Wrong("its SizeX and SizeY have to be above 0.");

        if (contents.Design.Game is not { } game || game.Many(nameof(GameAreaData.Grids)) is not [var grid, ..]) yield break;
        var (width, height) = ((int)grid.Number(nameof(GridCellsData.Width)), (int)grid.Number(nameof(GridCellsData.Height)));
        var states = TownMap.Unpacked(grid.Text(nameof(GridCellsData.CellStatesCompressed)) ?? "");
        var ids = TownMap.Unpacked(grid.Text(nameof(GridCellsData.CellIdsCompressed)) ?? "");
        // PlacesCoverTheTown reports maps of the wrong size.
        if (Math.Min(states.Length, ids.Length) < width * height) yield break;

        // Maps a cell to the building that took it first, so that an overlap can name the other
        // one.
        var taken = new Dictionary<int, Record>();
        foreach (var place in game.Many(nameof(GameAreaData.InitialBuildings)))
        {
            if (place.One(nameof(InitialBuilding.Building)) is not { } building) continue;
            var (x, y) = (place.Number(nameof(InitialBuilding.X)), place.Number(nameof(InitialBuilding.Y)));
            var (wide, deep) = (building.Number(nameof(BuildingItem.SizeX)), building.Number(nameof(BuildingItem.SizeY)));
            // This has to come before any cell is computed: a building that sticks out on the
            // right would otherwise continue in the next row.
            var isOnMap = x >= 0 && y >= 0 && wide > 0 && deep > 0 && x + wide <= width && y + deep <= height;
            // Cells are numbered row by row. On a grid 10 wide, a 2 by 2 building at 2,3 covers
            // 32, 33, 42 and 43.
            var cells = !isOnMap ? []
                : Enumerable.Range(0, (int)(wide * deep)).Select(i => (int)(x + i % wide + (y + i / wide) * width)).ToList();
            // Only a building that passes the first two tests claims cells, because TryAdd runs in
            // the last one. There -1 stands for no overlap, as 0 is a real cell.
            if (cells.Count == 0 || cells.Any(cell => states[cell] != 0)) yield return place.Wrong("it doesn't stand on land.");
            else if (cells.Select(cell => ids[cell]).Distinct().ToList() is { Count: > 1 } places)
                yield return place.Wrong($"it stands in several places at once: {string.Join(", ", places)}.");
            else if (cells.FirstOrDefault(cell => !taken.TryAdd(cell, place), -1) is >= 0 and var cell)
                yield return place.Wrong($"{taken[cell]} stands there.");
        }
    }
}
