using Game.Gameboard;
using Game.Gameboard.Ai;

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
            door.point.Transform.IsOnNavMesh()
            && town.World.Navigation.FindPath(square, door.point.Transform.Position, []), $"{door.Name}'s door is blocked."));
    }
}
