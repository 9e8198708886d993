/*
 * Plays dungeon runs, in which a team goes from room to room with the same energy, and checks what
 * reaches the town afterwards. Tests start with StartDungeon, then use DigToTargets, OpenAChest or
 * RunOutOfEnergy to get into a situation, and mostly end the room with Leave. They compare two
 * sides: the board's backpack and energy during the run, and the area's inventory and ThDungeon
 * once the team is home.
 */
using System.Numerics;
using Game.GameCamera;
using Game.Rendering;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using static Shared.TreasureHunting.ThDungeonManager;

namespace ClientTests;

public sealed class DungeonRoomTests : IDisposable
{
    private readonly TestTown _town = new(days: 8);
    private readonly List<string?> _messages = [];

    public DungeonRoomTests() => _town.Board.MessageShown += message => _messages.Add(message.TextID);

    /// <summary>
    /// Coins in the town's inventory. Those found during a run are in the board's backpack until
    /// the run ends.
    /// </summary>
    private long Coins => _town.Area.Inventory.GetItemAmount(_town.Area.Config.CoinItem).Amount;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Two_rooms_follow_each_other_in_the_dark_and_their_loot_comes_home()
    {
        var (board, commands) = (_town.Board, HuntTests.Commands<Command>(_town));
        _town.StartDungeon();
        // Taken before the digging but read after it, so the check passes only if the first light
        // follows the cat.
        var lamps = ShaderManager.Find(_town.World)!.OverrideRenderSettings!.LightsParams;
        _town.DigToTargets();
        Assert.InRange((board.Group.CatInfos[0].Transform.Position - lamps[0].AsVector3()).Length(), 0, 1);
        OpenAChest();
        // Kept apart from the backpack because the next room starts with new findings. The second
        // room's loot is merged in later.
        var loot = new ItemArray(board.Backpack.GatheredItems);
        var energy = board.Energy.Energy;

        Leave("GreenButton");
        _town.PlayUntil(() => commands.OfType<StartDungeon>().Any());
        // A single frame later the new room has started but is not yet ready to play, and input
        // must be blocked during that time.
        _town.World.Step(1 / 60f);
        Assert.True(board.IsGameStarted && HudPanel.IsInputBlocked);
        _town.UntilOnBoard();
        // Energy is carried over between rooms and not refilled.
        Assert.Equal((2, energy), (board.DataProvider.GamesPlayed, board.Energy.Energy));

        // This time the team leaves without having found the door.
        _town.Dig(board.TileMap.GroupSelectableTiles.First(tile => !tile.HasTarget).Index);
        loot.Merge(board.Backpack.GatheredItems);
        Leave("YellowButton");
        _town.UntilHome();
        // Two rooms lead to one FinishDungeon and one FinishGame, and the latter must bring home
        // the loot of both.
        Assert.Single(commands.OfType<FinishDungeon>());
        Assert.True(Assert.Single(commands.OfType<FinishGame>()).Resources.ContainsAmount(loot));
        _town.UntilTownIsFree();
        Assert.Null(ShaderManager.Find(_town.World)!.OverrideRenderSettings);
        // Coming home, the player should look at the dungeon's building, within 2 units.
        Assert.InRange((CameraManager.CameraTargetGround() - _town.View.Dungeon.Transform.Position).Length(), 0, 2);
    }

    [Fact]
    public void Out_of_energy_the_player_is_offered_more_and_then_the_way_out()
    {
        _town.StartDungeon();
        RunOutOfEnergy();
        // Declining the offer leads straight to the exit dialog, so Leave finds a dialog open and
        // doesn't press the HUD button.
        _town.Press(Moxa.Engine.Input.Key.Escape);
        _town.UntilShown<DungeonExitPopup>();
        Leave("YellowButton");
        _town.UntilHome();
        // The last unit of energy was too little for the dig, so it is neither lost nor spent.
        Assert.Equal((1, false), (_town.Area.ThDungeon.Energy, _town.Area.ThDungeon.IsGameStarted));
    }

    /// <param name="refillsBought">How many refills the player buys before the free one comes, which ends the next offer.</param>
    [Theory, InlineData(0), InlineData(1)]
    public void A_free_refill_during_a_run_reaches_the_team_and_ends_the_offer(int refillsBought)
    {
        var (board, dungeon) = (_town.Board, _town.Area.ThDungeon);
        _town.StartDungeon();
        RunOutOfEnergy();
        // Each purchase fills the energy up to Config.Energy, so it has to be used up again before
        // the next offer appears.
        for (; refillsBought > 0; refillsBought--)
        {
            _town.Click("ThEnergyPopup/RestoreButton");
            _town.PlayUntil(() => board.Energy.Energy == dungeon.Config.Energy);
            RunOutOfEnergy();
        }
        // Read after any purchases, so the comparison below proves that the refill at the change
        // of day costs nothing.
        var glints = _town.Area.CurrentPremium.Amount;
        // One step covers all the time left in the day, and the offer must close without a click.
        _town.World.Step((float)_town.Area.GetTimeUntilDayChange().TotalSeconds);
        _town.UntilGone<ThEnergyPopup>();
        Assert.Equal((dungeon.Config.Energy, glints), (board.Energy.Energy, _town.Area.CurrentPremium.Amount));

        Leave("YellowButton");
        _town.UntilHome();
        Assert.Equal(dungeon.Config.Energy, dungeon.Energy);
    }

    [Fact]
    public void When_the_next_room_is_refused_the_player_is_not_left_in_the_dark()
    {
        _town.StartDungeon();
        _town.ExpectsErrors = true;
        // Ends the run in the town's data while the board still shows the room, so the request for
        // the next room is bound to be refused. ExpectsErrors has to be set before that.
        _town.Do(new FinishGame(energyLeft: 0, resources: null));
        _town.Board.DebugFinishGame();
        Leave("GreenButton");
        _town.UntilHome();
        _town.UntilTownIsFree();
        Assert.InRange((CameraManager.CameraTargetGround() - _town.View.Dungeon.Transform.Position).Length(), 0, 2);
    }

    /// <param name="moment">When the window is closed: 0 in the first room, 1 on the way to the second, 2 in the second room.</param>
    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public void A_window_closed_during_a_run_ends_it_with_all_that_was_found(int moment)
    {
        _town.StartDungeon();
        _town.DigToTargets();
        OpenAChest();
        var (before, loot) = (Coins, _town.Board.Backpack.GatheredItems.GetAmount(_town.Area.Config.CoinItem));
        // The first room counts as played once the team moves on, so closing the window there adds
        // nothing, while moments 1 and 2 both add 1.
        var rooms = _town.Area.ThDungeon.TotalDungeonsPlayed + Math.Min(moment, 1);
        if (moment > 0)
        {
            Leave("GreenButton");
            // RunNextDungeon marks the time between the rooms, so moment 1 closes the window
            // before the second room is ready.
            _town.PlayUntil(() => _town.Board.DataProvider.RunNextDungeon);
        }
        if (moment > 1)
        {
            _town.PlayUntil(() => _town.Area.ThDungeon.DungeonResult == 1);
            _town.UntilOnBoard();
        }
        // Read as late as possible, since exactly this amount must be left after the restart.
        var energy = _town.Board.Energy.Energy;
        _town.Restart();
        Assert.False(_town.Area.ThDungeon.IsGameStarted || _town.Board.IsRunning || _town.Area.Cats.Any(cat => cat.IsInTreasureHunting));
        Assert.Equal((energy, rooms), (_town.Area.ThDungeon.Energy, _town.Area.ThDungeon.TotalDungeonsPlayed));
        // Some cats have a profession that adds a bonus to the coins.
        Assert.InRange(Coins - before, Math.Max(1, loot), loot * 3 / 2);
    }

    /// <summary>Stays in the room after finding the door, to open a chest that isn't empty.</summary>
    private void OpenAChest()
    {
        var board = _town.Board;
        _town.UntilShown<DungeonExitPopup>();
        // In the dialog that opens when the door is found, the yellow button means staying. Opened
        // from the HUD, the same dialog uses it for going home.
        _town.Click("DungeonExitPopup/YellowButton");
        _town.PlayUntil(() => _town.BoardDialog is null);
        var chest = board.TileMap.GetTile(board.DataProvider.Map.TargetInfos.First(target => target.ChestContent is not null).Index)!;
        board.CleanTile(chest);         // Does nothing if the team has already dug up the tile.
        // Clearing the tile only uncovers the chest. It stays a target until it is clicked, and
        // only then does its content go into the backpack.
        Assert.True(board.ThTargets.HasTarget(chest));
        Assert.Contains("dungeon.chest.found", _messages);
        _town.ClickTile(chest.Index);
        Assert.False(chest.HasChest || board.ThTargets.HasTarget(chest) || board.Backpack.GatheredItems.IsEmpty());
    }

    private void RunOutOfEnergy()
    {
        // Leaves 1 energy, less than a tile costs, so the dig that follows fails and brings up the
        // offer. Spending all of it here would not go through that failed dig.
        _town.Board.Energy.ToSpend(_town.Board.Energy.Energy - 1);
        _town.Dig(_town.Board.TileMap.GroupSelectableTiles.First().Index);
        _town.UntilShown<ThEnergyPopup>();
    }

    /// <summary>
    /// Uses a dialog that is already open, and otherwise opens one from the HUD. Green leads to the
    /// next room and yellow home.
    /// </summary>
    private void Leave(string button)
    {
        if (_town.BoardDialog is null) _town.Click("ThHudPopup/LeaveButton");
        _town.UntilShown<DungeonExitPopup>();
        _town.Click($"DungeonExitPopup/{button}");
    }
}
