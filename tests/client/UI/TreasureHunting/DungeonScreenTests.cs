/*
 * Drives the dungeon through the town's user interface: the entrance, the briefing and team
 * dialogs, the splash pages, the board with its exit dialog, and the way home. ClickEntrance,
 * DismissSplash and AssertExit hold the steps that recur. The tests share no state, because each
 * builds its own settled town, whose number of days decides how far the town has come. Most steps
 * wait for a dialog before clicking in it, so their order matters.
 */
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Shared.GameArea.Area;
using Shared.TreasureHunting;
using static ClientTests.TestTown;

namespace ClientTests;

public sealed class DungeonScreenTests
{
    [Fact]
    public void A_closed_entrance_says_what_opens_it()
    {
        using var town = Settled(days: 0);
        Assert.Null(town.Find("ArchDangeBTN"));
        ClickEntrance(town);
        Assert.Contains(Say("ui.binfo.unlock"), town.Texts());

        // Before this command the click gives only the general unlock text. After it, the message
        // names the town hall and the value 4, while the entrance stays unlit.
        town.Do(new Expansion.DebugUnlock());
        town.CloseDialogs();
        ClickEntrance(town);
        var hall = town.Area.Buildings.TownHall!.Item.TitleID;
        Assert.Contains(Say("dungeon.unlock", ("id_building", hall), ("value", 4)), town.Texts());
        Assert.False(town.View.Dungeon.IsLit);
    }

    [Fact]
    public void The_entrance_takes_no_click_while_a_building_is_placed()
    {
        using var town = Settled(days: 30);
        town.View.MoveBuilding(town.View.Buildings.First(building => building.Item.IsMovable), animateGridAppearing: false);
        town.Run(seconds: 0.5);
        // This click falls while a building is being moved, so it must not open the briefing.
        // Escape then ends the move, which the null EditableBuilding confirms.
        ClickEntrance(town);
        town.Press(Key.Escape);
        town.Run(seconds: 1);
        Assert.Null(town.View.EditableBuilding);
        Assert.Null(town.Shown<DungeonBriefingPopup>());
    }

    [Fact]
    public void A_run_leads_from_the_entrance_past_its_splashes_and_exits_back_home()
    {
        using var town = Settled(days: 30);
        var dungeon = town.Area.ThDungeon;
        // Recording has to begin before the team is sent, since the list is read for the cat that
        // was chosen.
        var starts = town.RecordCommands<ThDungeonManager.StartGame>();
        // Pause the popup queue, as the game does while a team returns: the briefing has to wait, and the player clicks again.
        town.Game.UI.IsPopupQueuePaused = true;
        ClickEntrance(town);
        ClickEntrance(town);
        town.Game.UI.IsPopupQueuePaused = false;
        town.UntilShown<DungeonBriefingPopup>();
        town.Click("TeamButton");
        town.UntilShown<ThSelectTeamPopup>();
        town.Click("ChooseCatView_0");
        town.Click("ButtonGreen");
        town.PlayUntil(() => starts.Count > 0);
        town.Run(seconds: 0.1);
        var cat = town.View.GetCat(starts[0].Cats[0].Id)!;
        // The cat must stand near the entrance but not inside it, between 1 and 3 units from its
        // position.
        Assert.InRange((cat.Transform.Position - town.View.Dungeon.Transform.Position).Length(), 1, 3);

        DismissSplash(town, wait: 5, Say("dungeon.startScreen_1.descr", ("0", dungeon.GetLevelsToNextGoldChest())));
        town.UntilOnBoard();
        town.Click("LeaveButton");
        AssertExit(town, "exitNoPortal", yellow: "Leave", green: "Collect");
        town.Click("GreenButton");
        town.UntilGone<DungeonExitPopup>();
        // Digging up the targets turns the exit dialog from "exitNoPortal" to "exitPortal": the
        // yellow button now collects and the green one leads on to the next room.
        Assert.True(town.DigToTargets());
        AssertExit(town, "exitPortal", yellow: "Collect", green: "Next");
        Assert.Equal([Say("dungeon.hud.next")], town.Texts("ThHudPopup/LeaveButton"));
        town.Click("GreenButton");

        DismissSplash(town, wait: 1, Say("dungeon.startScreen_2.descr"));
        town.UntilOnBoard();
        Assert.Contains(Say("dungeon.hud.room", ("0", 2)), town.Texts("LevelInfo"));
        town.Press(Key.Escape);
        AssertExit(town, "exitNoPortal", yellow: "Leave", green: "Collect");
        town.Click("YellowButton");

        // Like each page that is shown for the first time, the last one can't be skipped for five seconds.
        DismissSplash(town, wait: 5, Say("dungeon.finish.header"));
        town.UntilHome();
        town.PlayUntil(() => !town.Game.UI.IsPopupQueuePaused, seconds: 5);
        Assert.False(dungeon.IsGameStarted);
    }

    [Fact]
    public void When_the_door_is_found_while_the_player_is_asked_whether_to_leave_the_question_changes()
    {
        using var town = Settled(days: 8);
        town.StartDungeon();
        town.Click("LeaveButton");
        AssertExit(town, "exitNoPortal", yellow: "Leave", green: "Collect");
        // Cleans the tile directly, without a dig by the player, so the open dialog has to react
        // by itself. Single also demands that exactly one target lies without a chest.
        town.Board.CleanTile(town.Board.ThTargets.GetTargetsTiles().Single(tile => !tile.HasChest));
        town.UntilGone<DungeonExitPopup>();
        AssertExit(town, "exitPortal", yellow: "Collect", green: "Next");
    }

    [Fact]
    public void Tokens_and_their_chest_are_counted_when_they_have_landed()
    {
        using var town = Settled(days: 30);
        town.StartDungeon();
        Assert.True(town.DigToTargets());
        town.UntilShown<DungeonExitPopup>();
        town.Click("GreenButton");
        town.UntilGone<DungeonExitPopup>();
        // Going on to the next room shows a splash first, and only after it does UntilOnBoard find
        // the new board.
        town.PlayUntil(() => town.Shown<DungeonInfoPopup>() is not null);
        town.UntilOnBoard();
        var gold = town.Board.DataProvider.Map.TargetInfos.Single(target => target.IsGoldChest);
        var tokens = gold.ChestContent!.Single(item => item.Item == town.Area.ThDungeon.CurrentToken);

        // The chest enters the backpack at once, but the HUD must follow the flying items: 0.1
        // seconds later it still reads 0, and two seconds after that it shows the amount.
        town.Board.Backpack.TryAddChest(gold);
        town.Board.SendItems(town.Board.TileMap.GetTile(gold.Index)!, [tokens, new(gold.Item, 1)]);
        town.Run(seconds: 0.1);
        Assert.Contains("0", town.Texts("LevelInfo"));
        // Goals are recognised by the slash in texts such as "0/2". One of them disappears when
        // the chest lands.
        var goals = town.Texts("ThHudPopup").Count(text => text.Contains('/'));
        town.Run(seconds: 2);

        Assert.Contains($"{tokens.Amount}", town.Texts("LevelInfo"));
        Assert.Equal(goals - 1, town.Texts("ThHudPopup").Count(text => text.Contains('/')));
    }

    private static void ClickEntrance(TestTown town)
    {
        // The short run afterwards gives the interface time to answer the click before a test
        // looks at it.
        town.ClickInTown(town.View.Dungeon.Object);
        town.Run(seconds: 0.2);
    }

    /// <summary>
    /// Checks both sides of the waiting time. With a wait of 5, Skip and Escape come after about
    /// 4.5 seconds and must do nothing; 0.8 seconds later the wait is over, and the same Skip
    /// closes the page.
    /// </summary>
    private static void DismissSplash(TestTown town, double wait, string text)
    {
        var splash = town.UntilShown<DungeonInfoPopup>();
        Assert.Contains(text, town.Texts());
        town.Run(wait - 0.5);
        town.Click("DungeonInfoPopup/Skip");
        town.Press(Key.Escape);
        town.Run(seconds: 0.8);
        Assert.True(splash.IsOpened);
        town.Click("DungeonInfoPopup/Skip");
        town.Run(seconds: 0.8);
        Assert.True(splash.IsClosed);
    }

    private static void AssertExit(TestTown town, string header, string yellow, string green)
    {
        town.UntilShown<DungeonExitPopup>();
        // The texts are compared after the wait, because the dialog may only just be replacing
        // another one. The buttons must show exactly one text each.
        Assert.Contains(Say($"dungeon.{header}.name"), town.Texts());
        Assert.Equal([Say($"dungeon.button.{yellow}")], town.Texts("YellowButton"));
        Assert.Equal([Say($"dungeon.button.{green}")], town.Texts("GreenButton"));
    }
}
