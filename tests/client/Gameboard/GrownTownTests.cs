/*
 * Checks that cats can find their way in a town with thirty days of growth. Both tests question
 * the navigation mesh: for paths to doors, for gaps where trees stand, and for the ground under a
 * cat that was walled in.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Gameboard.Ai;
using Moxa.Engine.Drawing;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;

namespace ClientTests;

public class GrownTownTests
{
    [Fact]
    public void Cats_reach_every_door_of_a_grown_town()
    {
        using var town = new TestTown(days: 30);
        town.Run(seconds: 1);
        var square = town.View.GridToWorld(new(27, 23));
        var doors = town.View.Buildings.SelectMany(building => building.InteractablePoints, (building, point) => (building.Item.Name, point))
            .Where(door => door.point.ActionType == InteractableObjectPoint.Type.Enter);
        Assert.All(doors, door => Assert.True(
            town.World.Navigation.FindPath(square, door.point.Transform.Position, []), $"{door.Name}'s door is blocked."));
    }

    [Fact]
    public void Cats_walk_round_trees_and_go_home_when_buildings_shut_them_in()
    {
        using var town = new TestTown(days: 30);
        town.Run(seconds: 20);
        var trees = town.World.Find("Nature")!.Get<Scatter>()!.Read().Where(plant => plant.Model is "Tree" or "Fir" or "Blossom")
            .Select(tree => tree.Place.Translation)
            .Where(place => town.View.WorldToGrid(place) is var (x, y) && town.View.GridCells.IsCellFree(x, y));
        Assert.All(trees, tree => Assert.Null(town.World.Navigation.Nearest(tree, 0.1f)));

        var cat = town.View.Cats.First(cat => !cat.IsAtHome);
        var yard = cat.Transform.Position;
        // The walls are 5 long and stand 2 away from the cat, so each reaches 0.5 past the middle
        // line of the next and no gap stays open at the corners.
        for (var side = 0; side < 4; side++)
        {
            var wall = town.World.Create("Wall");
            wall.Transform.Euler = new(0, side * 90, 0);
            wall.Transform.Position = yard + wall.Transform.Forward * 2;
            wall.Add(new BoxCollider { Size = new(5, 1, 1), Enabled = false });
            wall.Add<NavObstacle>();
        }
        // The check that follows building finds the cat shut in and takes it home.
        cat.HandleExitBuildingEditMode(town.View.Buildings[0]);
        Assert.True(cat.IsAtHome);
        town.PlayUntil(() => !cat.IsAtHome);
        Assert.True(cat.Transform.IsOnNavMesh());
    }
}
