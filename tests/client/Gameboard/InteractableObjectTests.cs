/*
 * Checks which path an object offers to a cat that wants to do something there. The object holds
 * behaviours for actions, a behaviour holds paths, and a path has a starting point and a sequence
 * of points. The test takes the points away one by one and asks again each time.
 */
using System.Numerics;
using Game.Gameboard;
using Shared.GameArea.Cats;

namespace ClientTests;

public sealed class InteractableObjectTests
{
    [Fact]
    public void A_cat_gets_the_nearest_path_for_its_action_whose_points_are_free()
    {
        using var town = new TestTown();
        var (building, cat) = (town.View.Buildings[0], town.World.Create("Cat"));
        var spots = town.World.Create("Spots", building.Object).Add<InteractableObject>();
        var (far, near) = (Path(5), Path(3));
        // The nearest path of the three, but for digging, so it must not be offered for sleeping.
        spots.Behaviours.Add(new() { Action = CatAction.Dig, Paths = { Path(1) } });
        spots.Behaviours.Add(new() { Action = CatAction.Sleep, Paths = { far, near } });

        Assert.True(spots.IsHaveFreeBehaviour(cat.Transform, CatAction.Sleep, out var link));
        // Both indices count from 0: sleeping is the second behaviour, and the near path is its
        // second.
        Assert.Equal(new(spots, building, near, BehaviourIndex: 1, ReceivedPathIndex: 1), link);
        near.AiSequance[0].Point!.Occupy(cat);
        Assert.True(spots.IsHaveFreeBehaviour(cat.Transform, CatAction.Sleep, out link));
        Assert.Same(far, link.ReceivedPath);
        // A taken starting point rules a path out just as a taken point in its sequence does.
        far.StartMoveToPoint.Occupy(cat);
        Assert.False(spots.IsHaveFreeBehaviour(cat.Transform, CatAction.Sleep, out _));

        InteractableObjectPath Path(float distance) =>
            new() { StartMoveToPoint = Point(distance), AiSequance = { new() { AiAction = AiActionType.Sleep, Point = Point(distance) } } };

        InteractableObjectPoint Point(float distance)
        {
            var point = town.World.Create("Point").Add<InteractableObjectPoint>();
            point.Transform.Position = Vector3.UnitX * distance;
            return point;
        }
    }
}
