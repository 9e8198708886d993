/*
 * Checks how places in the world and cells of the grid lead to each other, and how free room is
 * found among them. The tests work on the view of a new town, which xUnit sets up and disposes of
 * for each of them. Bounds include both of their corners, so a size is always the difference plus
 * one. Searches read the marks on the cells, and these hold until the grid state is updated again.
 */
using System.Numerics;
using Game.Gameboard;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>Where buildings of all sizes stand, and where there is room for them.</summary>
public sealed class GridTests : IDisposable
{
    private readonly TestTown _town = new();
    private GridCells Cells => _town.View.GridCells;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void A_building_covers_the_cells_it_stands_on()
    {
        // One building object is set up again for each size, which also shows that nothing of the
        // last size stays behind.
        var view = BoardObjectExtention.InstantiateAndGetComponent<BuildingObject>(new AssetRef("Building"), null, "Test")!;
        for (var x = 1; x <= 6; x++)
            for (var y = 1; y <= 6; y++)
                foreach (var rotation in (GridRotation[])[GridRotation.Rotate0, GridRotation.Rotate90])
                {
                    view.Setup(_town.View, new BuildingItem { Name = "Test", SizeX = x, SizeY = y, InitialState = _town.Area.Config.Buildings[0].InitialState });
                    var size = view.GetGridSize(rotation);
                    // A quarter turn swaps the width and the depth.
                    Assert.Equal(rotation == GridRotation.Rotate0 ? (x, y) : (y, x), size);
                    // A building of 2 by 3 at (5, 7) covers the cells up to (5 + 2 - 1, 7 + 3 - 1)
                    // = (6, 9).
                    var cells = new GridBounds(new(5, 7), new(5 + size.X - 1, 7 + size.Y - 1));
                    // The building is lifted a little off the ground, which must not change its
                    // cells.
                    view.Transform.Position = _town.View.GetWorldPosition(cells) + Vector3.UnitY * 0.01f;
                    Assert.Equal(cells, view.GetGridBounds(rotation));
                }
    }

    [Fact]
    public void Cells_and_places_lead_to_each_other()
    {
        var (left, top) = (Cells.Data.OffsetX, Cells.Data.OffsetY);
        Assert.Equal(new(-left, -top), Cells.WorldToGrid(Vector3.Zero));
        // The world's origin lies in this cell, but the cell's own place is 0.6 farther along both
        // axes. So going to the grid and back doesn't return the same point.
        Assert.Equal(new(0.6f, 0, 0.6f), Cells.GridToWorld(new GridPosition(-left, -top)));
        // Each axis is cut off on its own: -3 becomes 0, and a row beyond the last becomes the
        // last.
        Assert.Equal(new(0, Cells.Data.Height - 1), Cells.FindClosestPointOnGrid(new(-3, Cells.Data.Height + 5)));
    }

    [Fact]
    public void There_is_room_near_the_square_for_buildings_of_any_size()
    {
        foreach (var (width, height) in ((int, int)[])[(1, 1), (2, 1), (4, 4), (8, 6)])
        {
            var area = new GridBounds(default, new(width - 1, height - 1));
            Assert.True(Cells.FindPlaceForArea(area, out var place, new(1.4f, 0, -0.4f)));
            Assert.Equal((width, height), (place.Max.X - place.Min.X + 1, place.Max.Y - place.Min.Y + 1));
            Assert.False(Cells.IsAreaFree(place));          // The place is marked as taken, so that the next search finds another.
            // Updating the grid drops the mark that the search has made, so the next size finds
            // the town as it was.
            _town.View.UpdateGridState(excludeEditBuilding: false);
            Assert.True(Cells.IsAreaFree(place));
            // The search doesn't reach from a start that lies far off the land, although there is
            // room in the town.
            Assert.False(Cells.FindPlaceForArea(area, out _, new(1000, 0, 0)));
        }
    }

    [Fact]
    public void The_nearest_free_cell_is_found_beside_a_building()
    {
        var building = _town.View.Buildings.First(b => b.Item.Name == "HealingTent").UnitBounds;
        var nearest = Cells.FindClosestUnoccupied(building.Min);
        Assert.True(Cells.IsCellFree(nearest.X, nearest.Y));
        // The larger of the two differences is 1, so the cell touches the corner of the building,
        // perhaps diagonally.
        Assert.Equal(1, Math.Max(Math.Abs(nearest.X - building.Min.X), Math.Abs(nearest.Y - building.Min.Y)));
        var around = new List<GridPosition>();
        Cells.FindUnoccupiedCellsInCircle(building.Min, 2, around);
        Assert.Contains(nearest, around);
        Assert.All(around, cell => Assert.False(building.Contains(cell.X, cell.Y)));
    }
}
