namespace ClientTests;

public class QuietTownTests
{
    [Fact]
    public void A_frame_in_which_nothing_happens_leaves_no_garbage()
    {
        using var town = new TestTown();
        town.Run(seconds: 2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Ends before the tenth second, in which the play time is written down.
        for (var frame = 0; frame < 420; frame++) town.World.Step(1 / 60f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Looking_changes_nothing()
    {
        using var town = new TestTown(days: 12);
        town.Run(seconds: 2);
        Assert.NotEmpty(town.Area.Cats);
        var (game, time) = (town.Game.Context, town.Area.CurrentTime);
        var before = game.ExportPlayer().Data;
        town.Run(seconds: 2);
        town.Area.CurrentTime = time;           // All that may have moved is the clock.
        Assert.Equal(before, game.ExportPlayer().Data);
    }
}
