using System.Numerics;

namespace ClientTests;

public class FirstHourTests
{
    [Fact]
    public void A_building_that_was_moved_stands_there_after_a_restart()
    {
        using var town = new TestTown();
        var house = town.View.Buildings.First(b => b.Unit.Item.Name == "TownHall");
        var before = house.Transform.Position;
        town.Click(before);
        town.Click(new Vector3(1.4f, 0, -0.4f));
        var after = house.Transform.Position;
        Assert.NotEqual(before, after);

        town.Restart();
        Assert.Equal(after, town.View.Buildings.First(b => b.Unit.Item.Name == "TownHall").Transform.Position);
    }

    [Fact]
    public void A_frame_in_which_nothing_happens_leaves_no_garbage()
    {
        using var town = new TestTown();
        town.Run(seconds: 2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 600; frame++) town.World.Step(1 / 60f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
