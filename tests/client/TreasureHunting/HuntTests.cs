/*
 * Plays hunts in a simulated town, mostly by clicks on tiles and buttons, and checks the messages,
 * the energy, the finish command and the state of the town afterwards. A test makes its own
 * TestTown, usually calls the cat Lucky, and starts either the town's next hunt through StartHunt
 * or a small board drawn as text through DrawnBoard. Then it digs, leaves and asserts. Commands
 * and Messages collect only what comes after they are called, so they have to be called before the
 * action they observe.
 */
using System.Reflection;
using Game.Ads;
using Game.GameCamera;
using Game.Rendering;
using Game.TreasureHunting;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Ads;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using static Shared.TreasureHunting.TreasureHuntingManager;

namespace ClientTests;

public sealed class HuntTests
{
    [Fact]
    public void The_first_board_is_won_with_four_digs()
    {
        using var town = new TestTown();
        var lucky = town.CallLucky().Unit;
        var (messages, finishes) = (Messages(town), Commands<FinishGame>(town));
        town.StartHunt();
        Assert.Equal("####/###_/####", DrawnBoard.Picture(town.Board));
        Assert.Contains(town.World.Actors.All, actor => actor.Name == "Tile6");
        Assert.Contains(town.World.Actors.All, actor => actor.Name == "CatLuckyPrefab(Clone)_reference(Clone)");
        Assert.NotNull(CameraManager.MainCamera!.Backdrop);
        Assert.Contains(town.Playing(), clip => clip!.Name.Contains("BoardMusicTheme"));
        Assert.DoesNotContain(town.Playing(), clip => clip!.Name.Contains("Ambience"));

        // The team starts on tile 7, the gap in the picture, and each dug tile borders the one
        // before: 6, 5 and 4 lie along the middle row, and 0 lies next to 4 in the first row.
        foreach (var tile in new[] { 6, 5, 4, 0 }) town.Dig(tile);
        Assert.Equal(["th.feedback.emptytile", "th.feedback.goalnearby", "th.feedback.goalclose", "th.feedback.goalclose"], messages);
        // No dialog may cover the board in the first 1.8 seconds after the last dig. Only then
        // does the test wait for the popup.
        town.Run(seconds: 1.8);
        Assert.Null(town.BoardDialog);
        town.UntilShown<ThGoalPopup>();
        Assert.Equal(8, town.Board.Energy.TotalEnergySpent);
        town.LeaveHunt();

        Assert.Equal(45, Assert.Single(finishes).Resources.GetAmount(town.Area.Config.CoinItem));
        Assert.Equal(lucky.Energy.Total - 8, lucky.Energy.Value);
        Assert.Equal((2, true), (town.Area.ExpansionManager.Current!.Gathered, town.Area.ExpansionManager.Current.IsFinished));
        // StartHunt paused the popup queue. Its release shows that the return is over, so the
        // backdrop, the render settings and the music are checked only after it.
        town.PlayUntil(() => !town.Game.UI.IsPopupQueuePaused);
        Assert.Null(CameraManager.MainCamera.Backdrop);
        Assert.Null(ShaderManager.Find(town.World)!.OverrideRenderSettings);
        Assert.Contains(town.Playing(), clip => clip!.Name.Contains("MainMusicTheme"));
        Assert.Single(town.Playing(), clip => clip!.Name.Contains("Ambience"));
    }

    [Fact]
    public void Clicks_select_walk_or_are_told_why_not()
    {
        using var town = new TestTown();
        town.CallLucky();
        var (messages, board) = (Messages(town), town.Board);
        new DrawnBoard("S###Y").Start(town);
        town.ClickTile(2);
        Assert.Contains(town.Playing(), clip => clip!.Name == "sounds/Refuse");
        // A press of 0.6 seconds selects the tile. The click on the team's own tile then takes the
        // price away again.
        town.ClickTile(1, hold: 0.6);
        Assert.True(board.TileMap.GetTile(1)!.IsSelected);
        town.ClickTile(0);
        Assert.Null(town.Find("RequiredEnergyPopup/TotalEnergyButton"));

        town.ClickTile(1);
        town.Click("RequiredEnergyPopup/TotalEnergyButton");
        // While the team is busy with tile 1, neither a direct call nor a click can send it to
        // tile 2.
        Assert.False(board.TryStartClearing(board.TileMap.GetTile(2)!));
        town.ClickTile(2);
        town.UntilTeamRests();
        town.ClickTile(0);
        town.UntilTeamRests();
        // The walk back to tile 0 is free: the 2 spent are for digging tile 1.
        Assert.Equal((0, 2), (board.Group.Index, board.Energy.TotalEnergySpent));
        // Tile 3 is cleared without the team, and tile 2 still lies between them. Being cleared
        // doesn't make a tile reachable, hence the last message.
        board.CleanTile(board.TileMap.GetTile(3)!);
        town.ClickTile(3);
        Assert.Equal(
            ["unreachable", "catsbusy", "emptytile", "goalfaraway", "goalfaraway", "emptytile", "unreachable"],
            messages.Select(id => id.Split('.')[^1]));
    }

    [Fact]
    public void A_window_that_gets_narrow_still_shows_the_whole_board()
    {
        using var town = new TestTown();
        town.CallLucky();
        new DrawnBoard("S######/#######/#######/######Y").Start(town);
        town.World.Screen.Size = new(900, 1080);
        town.Run(seconds: 1.5);
        var places = town.Board.TileMap.Tiles.Select(tile => CameraManager.MainCamera!.WorldToScreen(tile.Transform.Position));
        Assert.All(places, place => Assert.InRange(place.X, 0, 900));
    }

    /// <summary>
    /// The game counts as started before the team stands on the board. StartHunt would wait for the
    /// arrival, so the start command is given directly here to catch the time in between.
    /// </summary>
    [Fact]
    public void A_team_that_has_not_arrived_takes_no_orders()
    {
        using var town = new TestTown();
        town.Do(new StartGame([town.CallLucky().Unit]));
        town.PlayUntil(() => town.Board.IsGameStarted);
        var tile = town.Board.TileMap.GetTile(6)!;
        Assert.False(town.Board.TryStartClearing(tile));
        town.UntilOnBoard();
        Assert.True(town.Board.TryStartClearing(tile));
    }

    [Fact]
    public void The_right_cat_clears_an_obstacle_from_beside_it_for_less()
    {
        using var town = new TestTown();
        var lucky = town.CallLucky().Unit.Data;
        var (messages, board) = (Messages(town), town.Board);
        new DrawnBoard("SooY") { DemandedCat = town.Area.Config.Cats.First(cat => cat != lucky) }.Start(town);
        town.Dig(1, withCat: true);
        Assert.Equal(("th.feedback.catnotingroup", "_ooX"), (Assert.Single(messages), DrawnBoard.Picture(board)));
        Assert.Equal(ControlState.Disabled, town.Find("RequiredEnergyPopup/BonusEnergyButton")!.Object.Get<UiSelectable>()!.State);
        town.LeaveHunt();

        new DrawnBoard("SooY") { DemandedCat = lucky }.Start(town);
        town.Dig(1, withCat: true);
        // The team still stands on tile 0, because the cat removes the obstacle from the
        // neighbouring tile. For tile 2 the team has to move up, but only to tile 1.
        Assert.Equal((0, 4), (board.Group.Index, board.Energy.TotalEnergySpent));
        town.Dig(2, withCat: true);
        Assert.Equal((1, "___X"), (board.Group.Index, DrawnBoard.Picture(board)));

        // The last tile costs 6. With 5 the dig is refused by a message without a dialog; with
        // exactly 6 it succeeds, leaves 0 and wins the hunt.
        board.Energy.Reset(energy: 5, maxEnergy: 5);
        town.Dig(3);
        Assert.Equal(("th.feedback.notenoughenergy", null), (messages[^1], town.BoardDialog));
        board.Energy.Reset(energy: 6, maxEnergy: 6);
        town.Dig(3);
        Assert.Equal((0, true), (board.Energy.Energy, board.ThTargets.Collected));
        town.UntilShown<ThWinPopup>();
    }

    /// <summary>
    /// Leaves while a dig is paid for and a skill has been used. Their late results must bring
    /// neither a second finish command nor a dialog, even in the four seconds after the return.
    /// </summary>
    [Fact]
    public void What_is_under_way_when_the_player_leaves_is_dropped()
    {
        using var town = new TestTown();
        town.CallLucky();
        var finishes = Commands<FinishGame>(town);
        new DrawnBoard("ST#").Start(town);
        town.ClickTile(1);
        town.Click("RequiredEnergyPopup/TotalEnergyButton");
        AbilityTests.Select(town, Shared.TreasureHunting.Models.TreasureHuntingAbility.OpenRandomEmptyTiles, power: 9);
        town.ClickTile(0);
        town.Board.LeaveGame(immediately: false);
        town.Board.FinishGame();
        town.UntilHome();
        town.Run(seconds: 4);
        Assert.Equal((FinishGame.Result.Unknown, null), (Assert.Single(finishes).GameResult, town.BoardDialog));
    }

    [Fact]
    public void A_hunt_whose_finish_is_refused_lets_the_popup_queue_run_again()
    {
        using var town = new TestTown();
        town.CallLucky();
        town.StartHunt();
        town.ExpectsErrors = true;
        // This ends the hunt in the rules while the board is still open, so the finish command
        // that LeaveHunt brings about is refused.
        town.Do(new DiscardGame());
        town.Press(Key.Escape);
        town.UntilShown<ThDiscardPopup>();
        town.LeaveHunt();
        Assert.False(town.Game.UI.IsPopupQueuePaused);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void After_the_program_has_ended_during_a_hunt_the_team_is_at_home_and_pays_only_if_it_was_killed(bool isKilled)
    {
        using var town = new TestTown();
        var energy = town.CallLucky().Unit.Energy.Total;
        town.StartHunt();
        town.Dig(6);
        var spent = town.Board.Energy.TotalEnergySpent;
        if (isKilled) town.Kill();
        else town.Restart();
        town.PlayUntil(() => town.View.Cats.Single().Object.Active);
        Assert.False(town.Area.TreasureHunting.IsGameStarted || town.Board.IsRunning || town.Area.Cats.Single().IsInTreasureHunting);
        // After a kill the cat loses a quarter of its total energy, rounded down, whatever it has
        // dug: 7 of 30, for example. After a normal restart it loses just what the dig cost.
        Assert.Equal(energy - (isKilled ? energy / 4 : spent), town.Area.Cats.Single().Energy.Value);
        town.StartHunt();
        Assert.Equal("####/###_/####", DrawnBoard.Picture(town.Board));
    }

    [Fact]
    public void A_program_that_is_closed_before_the_board_stands_brings_nothing_of_the_last_one()
    {
        using var town = new TestTown();
        var lucky = town.CallLucky().Unit;
        town.StartHunt();
        foreach (var tile in new[] { 6, 5, 4, 0 }) town.Dig(tile);
        town.LeaveHunt();
        town.UntilTownIsFree();
        var (energy, moons) = (lucky.Energy.Value, town.Area.ExpansionManager.Current!.Gathered);
        town.Do(new StartGame([lucky]));
        town.Restart();
        // The 1 is the won hunt alone. The one that was only started is not counted and costs no
        // energy.
        Assert.Equal((energy, moons, 1),
            (town.Area.Cats.Single().Energy.Value, town.Area.ExpansionManager.Current!.Gathered, town.Area.TreasureHunting.GamesPlayed));
    }

    [Fact]
    public void A_won_hunt_comes_home_whatever_becomes_of_its_ad()
    {
        using var town = new TestTown(days: 3);
        // The list spans all cases, so its final length proves that each hunt sent one finish
        // command. An ad can fail at booking, fail while showing, or return null; an empty array
        // already counts as rewarded.
        var finishes = Commands<FinishGame>(town);
        (Func<AdsToken?> Book, Func<Task<IReadOnlyItemArray?>> Show, bool IsRewarded)[] cases =
        [
            (() => throw new KeyNotFoundException(), null!, false),
            (() => new(null, null!), () => Task.FromException<IReadOnlyItemArray?>(new IOException()), false),
            (() => new(null, null!), () => Task.FromResult<IReadOnlyItemArray?>(null), false),
            (() => new(null, null!), () => Task.FromResult<IReadOnlyItemArray?>(new ItemArray()), true),
        ];
        town.ExpectsErrors = true;
        foreach (var (book, show, isRewarded) in cases)
        {
            typeof(TreasureHuntingGame).GetField("_adsBooker", BindingFlags.Instance | BindingFlags.NonPublic)!
                .SetValue(town.Board, new Booker(book, show));
            town.StartHunt();
            town.Board.DebugFinishGame();
            town.Board.FinishGame();
            // UntilHome would decline the ad, so this loop presses the watch button itself. A
            // popup that a case doesn't bring is passed over.
            town.PlayUntil(() =>
            {
                if (town.Shown<ThAdvQueryPopup>() is { IsOpened: true }) town.Click("ThAdvQueryPopup/WatchButton");
                if (town.Shown<ThAdvCongratPopup>() is { IsOpened: true }) town.Click("ThAdvCongratPopup/FinishButton");
                return !town.Board.IsRunning;
            });
            Assert.Equal(FinishGame.Result.Success | (isRewarded ? FinishGame.Result.Rewarded : 0), finishes[^1].GameResult);
            town.UntilTownIsFree();
        }
        Assert.Equal(cases.Length, finishes.Count);
    }

    /// <summary>A list that collects all commands of this type that the rules accept from now on.</summary>
    internal static List<T> Commands<T>(TestTown town) where T : Command
    {
        List<T> commands = [];
        town.Area.Dispatcher.Listen<T>(commands.Add);
        return commands;
    }

    /// <summary>
    /// Only the text IDs are kept. The handler stays on the board object, which serves one hunt
    /// after another, so one list can span several of them.
    /// </summary>
    private static List<string> Messages(TestTown town)
    {
        List<string> messages = [];
        town.Board.MessageShown += message => messages.Add(message.TextID!);
        return messages;
    }

    /// <summary>
    /// Only the place ThRestoreEnergy gets the case's token; others get none. ShowVideo ignores the
    /// token, which is why the cases can build one from nulls.
    /// </summary>
    private sealed class Booker(Func<AdsToken?> book, Func<Task<IReadOnlyItemArray?>> show) : IAdsBooker
    {
        public AdsToken? CapturePlace(AdvertisementPlace place) => place == AdvertisementPlace.ThRestoreEnergy ? book() : null;
        public Task<IReadOnlyItemArray?> ShowVideo(AdsToken token) => show();
    }
}
