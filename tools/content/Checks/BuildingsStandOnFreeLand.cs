using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>The buildings of a new town stand on land, side by side, and each within one place.</summary>
public sealed class BuildingsStandOnFreeLand : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game || game.Many(nameof(GameAreaData.Grids)) is not [var grid, ..]) yield break;
        var width = grid.Number(nameof(GridCellsData.Width));
        var height = grid.Number(nameof(GridCellsData.Height));
        var states = Source.TownMap.Unpacked(grid.Text(nameof(GridCellsData.CellStatesCompressed)) ?? "");
        var ids = Source.TownMap.Unpacked(grid.Text(nameof(GridCellsData.CellIdsCompressed)) ?? "");
        var taken = new Dictionary<long, string>();
        foreach (var place in game.Many(nameof(GameAreaData.InitialBuildings)))
        {
            if (place.One(nameof(InitialBuilding.Building)) is not { } building) continue;
            var cells =
                from y in Enumerable.Range((int)place.Number(nameof(InitialBuilding.Y)), (int)building.Number(nameof(BuildingItem.SizeY)))
                from x in Enumerable.Range((int)place.Number(nameof(InitialBuilding.X)), (int)building.Number(nameof(BuildingItem.SizeX)))
                select x < 0 || y < 0 || x >= width || y >= height ? -1 : x + y * width;
            var ground = cells.ToList();
            if (ground.Any(cell => cell < 0 || states[cell] != 0)) yield return place.Wrong("it doesn't stand on land.");
            else if (ground.Select(cell => ids[cell]).Distinct().Count() > 1) yield return place.Wrong($"it stands in several places at once: {string.Join(", ", ground.Select(cell => ids[cell]).Distinct())}.");
            else if (ground.FirstOrDefault(cell => !taken.TryAdd(cell, building.Name), -1) is >= 0 and var cell && taken[cell] != building.Name) yield return place.Wrong($"{taken[cell]} stands there.");
        }
    }
}
