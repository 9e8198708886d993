/*
 * Checks that 600 idle frames allocate nothing on this thread, once two seconds have passed for
 * first-time allocations.
 */
namespace ClientTests;

public class FirstHourTests
{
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
