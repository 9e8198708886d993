using Game.UI.Shop;
using Moxa.Engine.Input;

namespace ClientTests;

public class QuietTownTests
{
    [Fact]
    public void A_frame_in_which_nothing_happens_leaves_no_garbage()
    {
        using var town = new TestTown();
        town.Run(seconds: 2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // Stop before the tenth second, because the game then saves the play time, which allocates.
        for (var frame = 0; frame < 420; frame++) town.World.Step(1 / 60f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_town_full_of_cats_leaves_next_to_no_garbage_nor_do_the_shop_and_the_board()
    {
        using var town = TestTown.Settled(days: 30);
        // Wait until the pools hold as many actions, footprints and sparks as the cats need at a time.
        town.World.Run(120, framesPerSecond: 25);
        AssertFewFramesLeaveGarbage(town, "In the town");

        _ = ShopPopup.TryOpen(ShopPopup.Page.Buildings);
        town.Run(seconds: 3);
        Assert.NotNull(town.Shown<ShopPopup>());
        AssertFewFramesLeaveGarbage(town, "In the shop");

        town.Press(Key.Escape);
        town.StartHunt();
        town.Run(seconds: 5);
        AssertFewFramesLeaveGarbage(town, "On the board");
    }

    [Fact]
    public void Drawing_the_town_changes_nothing_in_it()
    {
        using var town = new TestTown(days: 12);
        town.Run(seconds: 2);
        Assert.NotEmpty(town.Area.Cats);
        var (game, time) = (town.Game.Context, town.Area.CurrentTime);
        var before = game.ExportPlayer().Data;
        town.Run(seconds: 2);
        town.Area.CurrentTime = time;           // Undo the only change that is allowed.
        Assert.Equal(before, game.ExportPlayer().Data);
    }

    /// <summary>
    /// Fails if many frames leave garbage. Some do: the timers' texts change each second, and the game is saved. A cat's next action
    /// allocates nothing.
    /// </summary>
    private static void AssertFewFramesLeaveGarbage(TestTown town, string where)
    {
        const int Frames = 1800;
        var dirty = 0;
        for (var frame = 0; frame < Frames; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            town.World.Step(1 / 60f);
            if (GC.GetAllocatedBytesForCurrentThread() != before) dirty++;
        }
        Assert.True(dirty < Frames / 25, $"{where}, {dirty} of {Frames} frames left garbage.");
    }
}
