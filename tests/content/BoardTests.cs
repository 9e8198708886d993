/*
 * Digs the game's boards to their end for a number of seeds, and prints boards as text. Both tests
 * work on content read from the content folder.
 */
using Moxa.Content;
using Moxa.Content.Boards;
using Moxa.Engine;
using Shared.TreasureHunting.Models;

namespace ContentTests;

public class BoardTests
{
    private readonly Contents _contents = Contents.Read(ContentFolder.Path);

    [Fact]
    public void Every_board_there_can_be_is_dug_to_its_end()
    {
        Assert.Empty(BoardsCanBeDug.Find(_contents, seeds: 20));
        // This changes only the contents of this test, as xUnit makes a new instance for each.
        _contents.Design.Find("DigLevel7")!.Json[nameof(ThLevelConfigModel.TileEnergy)] = 999;
        var problems = BoardsCanBeDug.Find(_contents, seeds: 1);
        Assert.NotEmpty(problems);
        Assert.All(problems, problem => Assert.Matches("level DigLevel7, wave .* with seed 0: a tile takes 999 energy", problem.What));
    }

    [Fact]
    public void A_board_is_shown_as_text()
    {
        var board = BoardVerb.Run(_contents, [])!.Split('\n');
        Assert.Equal(["#o #$ #$ #$", "#o #$ #  @", "#  #  #  #"], board[3..6]);
        Assert.Contains("SilverChest with", BoardVerb.Run(_contents, ["--wave", "Room2", "--seed", "5"]));
        // A wave that doesn't exist gives null instead of text.
        Assert.Null(BoardVerb.Run(_contents, ["--wave", "99"]));
    }
}
