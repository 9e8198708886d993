/*
 * Checks that a called cat stays hidden until it is let out, and is then selected and ends up more
 * than 1 unit from its door after a minute.
 */
using System.Numerics;

namespace ClientTests;

public class CatTests
{
    [Fact]
    public void A_new_cat_waits_to_be_met_and_then_walks_about()
    {
        using var town = new TestTown();
        var lucky = town.CallLucky();
        town.Run(seconds: 5);
        Assert.False(lucky.Object.Active);

        lucky.AllowExitFromHome();
        town.Run(seconds: 0.1);
        Assert.True(lucky.Object.Active);
        Assert.Same(lucky, town.View.SelectedCat);

        var door = lucky.Transform.Position;
        town.Run(minutes: 1);
        Assert.True(Vector3.Distance(door, lucky.Transform.Position) > 1, $"It is still at {lucky.Transform.Position}, doing {lucky.AiCore.CurrentAction}.");
    }
}
