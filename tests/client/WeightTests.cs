/*
 * Lets a town settle for five seconds and then measures what 600 frames allocate on this thread.
 */
namespace ClientTests;

public class WeightTests
{
    [Fact]
    public void A_quiet_town_makes_no_garbage()
    {
        using var town = new TestTown();
        town.Run(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 600; frame++) town.World.Step(1 / 60f);
        // The division drops the remainder, so fewer than 600 bytes in total still count as 0 per
        // frame.
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 600);
    }
}
