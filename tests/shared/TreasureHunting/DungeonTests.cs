/*
 * Plays the dungeon through its commands and checks energy, maps, chests, finds and the token of
 * the week. Open builds the town from _design, so a test alters _design before that call. A run
 * begins with StartGame, goes from map to map through FinishDungeon and ends with FinishGame,
 * which hands over the finds and frees the cats. Time moves only when a test calls Pass, and
 * Reload swaps the design data under a running town.
 */
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.TreasureHunting;

public class DungeonTests
{
    private readonly SampleDesign _design = new();
    /// <summary>
    /// Stays null until Open or the test itself sets it, so Dungeon can't be read earlier.
    /// </summary>
    private TestTown _town = null!;

    private ThDungeonManager Dungeon => _town.Area.ThDungeon;

    /// <summary>A town whose dungeon is open from the start.</summary>
    private void Open(DateTime? start = null)
    {
        _design.Cellar.With(new { UnlockRequirement = SampleDesign.Always });
        _town = new TestTown(start, _design);
        // StartGame needs a team, and Lucky is the whole of it in these tests.
        _town.Summon(_design.Lucky);
    }

    /// <summary>
    /// Ends the current map with the given energy left and moves on to the next one. The finds are
    /// kept for FinishGame, which adds them up.
    /// </summary>
    private void NextMap(int energy = 50, string found = "") => _town.Run(new ThDungeonManager.FinishDungeon(energy, _design.Parse(found)));

    [Fact]
    public void The_next_map_is_kept_while_the_team_is_at_home_and_made_anew_when_it_sets_out()
    {
        Open();
        var seen = Dungeon.Map;
        Assert.Same(seen, Dungeon.Map);
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        // Setting out makes a new Map object, but from the same seed, so the team meets the board
        // that was shown at home.
        Assert.NotSame(seen, Dungeon.Map);
        Assert.Equal(seen.Seed, Dungeon.Map.Seed);
    }

    [Fact]
    public void A_run_leads_from_map_to_map_and_brings_the_token_of_the_week()
    {
        Open();
        // StartDungeon is refused as long as no run has begun with StartGame.
        Assert.False(new ThDungeonManager.StartDungeon().Check(_town.Context));
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        Assert.Equal((90, "Cellar1", true), (Dungeon.Energy, Dungeon.WaveConfig.Name, _town.Area.Cats[0].IsHidden));
        NextMap(70, "Coins:20");
        _town.Run(new ThDungeonManager.StartDungeon());
        Assert.Equal((70, "Cellar2", 1), (Dungeon.Energy, Dungeon.WaveConfig.Name, Dungeon.DungeonResult));
        // The energy reported here is negative, and the dungeon stores 0 instead. The result joins
        // the 20 coins of the first map with the 3 tokens of the last.
        var finish = new ThDungeonManager.FinishGame(-5, _design.Parse("LuckyToken:3"));
        _town.Run(finish);

        Assert.Equal("Count: 2 Items: Coins: 20,LuckyToken: 3", finish.Resources.ToString());
        // The wave and the result of the run start over, while the number of runs and the best
        // result for the token remain.
        Assert.Equal((0, "Cellar1", 0, 1, 1), (Dungeon.Energy, Dungeon.WaveConfig.Name, Dungeon.DungeonResult, Dungeon.TotalDungeonsPlayed, Dungeon.BestDungeonResultForToken));
        Assert.Equal(("LuckyToken: 3", CatActivity.AI), (Dungeon.CurrentTokenAmount!.ToString(), _town.Area.Cats[0].Activity));
    }

    [Fact]
    public void Gold_chests_get_better_and_some_silver_ones_are_empty()
    {
        Open();
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        var gold = new List<long>();
        var empty = new List<int>();
        for (var map = 0; map < 16; map++)
        {
            // Gold chests lie on every second map: the countdown reads 1, 0, 1, 0, so sixteen maps
            // give the eight amounts checked below.
            Assert.Equal(1 - map % 2, Dungeon.GetLevelsToNextGoldChest());
            gold.AddRange(
                Dungeon.Map.TargetInfos.Where(target => target.IsGoldChest).Select(chest => chest.ChestContent!.GetAmount("LuckyToken")));
            empty.Add(Dungeon.Map.TargetInfos.Count(target => target.IsEmptyChest));
            NextMap();
        }
        Assert.Equal([3, 2, 1, 2, 1, 2, 1, 2], gold);
        Assert.All(empty, chests => Assert.InRange(chests, 0, 1));
        // The empty chests are spread by chance, but each four maps in a row, counted from the
        // first, hold exactly two, at most one to a map.
        Assert.Equal([2, 2, 2, 2], empty.Chunk(4).Select(maps => maps.Sum()));
    }

    [Fact]
    public void Chests_hold_the_token_of_the_week_in_which_the_team_sets_out()
    {
        // The first wave has no gold chest and Single would throw, so the dungeon starts with the
        // second. This has to precede Open.
        _design.Cellar.With(new { StartWave = _design.Cellar.StartWave.Next });
        Open();
        Assert.True(GoldChest().Contains("LuckyToken"));
        // The team is still at home, so the map follows the calendar: nine days after the start
        // the token is MollyToken.
        _town.Pass(TimeSpan.FromDays(9));
        Assert.True(GoldChest().Contains("MollyToken"));

        IReadOnlyItemArray GoldChest() => Dungeon.Map.TargetInfos.Single(target => target.IsGoldChest).ChestContent!;
    }

    [Fact]
    public void A_team_comes_home_though_its_finds_are_missing_in_new_design_data()
    {
        Open();
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        // Four maps bring 80 coins and 4 Bells, and lead past two gold chests.
        for (var map = 0; map < 4; map++) NextMap(found: "Coins:20 Bell:1");
        var newer = new SampleDesign();
        newer["Bell"].Name = "Gong";
        // Leaves fewer gold chest rewards than the run has already passed, while the new name
        // above makes the Bells unknown.
        newer.Cellar.With(new { _goldChestRewards = newer.Cellar.GoldChestRewards.Take(1).ToArray() });
        _town.Reload(new DesignModels(newer.Data));
        var finish = new ThDungeonManager.FinishGame(50, newer.Parse("Coins:20"));
        _town.Run(finish);
        // The 80 saved coins and the last 20 make 100; the Bells are dropped, and the cat is free
        // again.
        Assert.Equal(("Count: 1 Items: Coins: 100", CatActivity.AI), (finish.Resources.ToString(), _town.Area.Cats[0].Activity));
    }

    [Fact]
    public void A_team_comes_home_though_there_is_no_board_for_it()
    {
        Open();
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        var newer = new SampleDesign();
        // One tile is too few for a board. StartDungeon is then refused, but FinishGame still has
        // to work, or the cats would stay away for ever.
        newer.Cellar.StartWave.MapConfig.With(new { TilesAmount = 1 });
        _town.Reload(new DesignModels(newer.Data));
        Assert.False(new ThDungeonManager.StartDungeon().Check(_town.Context));
        _town.Run(new ThDungeonManager.FinishGame(Dungeon.Energy, null));
        Assert.Equal(CatActivity.AI, _town.Area.Cats[0].Activity);
    }

    [Theory]
    [InlineData("2024-01-06 13:30", "2024-01-06 16:00")]        // Saturdays have three refills.
    [InlineData("2024-01-06 17:10", "2024-01-07 00:00")]
    [InlineData("2024-01-07 09:00", "2024-01-08 00:00")]        // Sundays have one refill.
    [InlineData("2024-01-05 11:00", "2024-01-05 12:00")]        // Fridays have two refills.
    public void Refills_come_on_time(string opened, string next)
    {
        // Parse leaves the kind of the time unspecified, so UTC is set here. The comparison below
        // needs no such step, because DateTime equality ignores the kind.
        Open(DateTime.SpecifyKind(DateTime.Parse(opened, null), DateTimeKind.Utc));
        // Refills divide the day evenly: three fall on 0:00, 8:00 and 16:00, two on 0:00 and
        // 12:00.
        Assert.Equal(DateTime.Parse(next, null), Dungeon.NextChargeTime);
        _town.Run(new ThDungeonManager.StartGame(_town.Area.Cats));
        _town.Run(new ThDungeonManager.FinishGame(5, null));
        // Passes exactly the time that is left, so the refill has to count at its very moment.
        _town.Pass(Dungeon.NextRechargeRemainingTime);
        Assert.Equal(100, Dungeon.Energy);
    }

    [Fact]
    public void More_refills_cost_more_until_midnight()
    {
        Open();
        var costs = new List<long>();
        for (var i = 0; i < 4; i++)
        {
            costs.Add(Dungeon.CostOfRecharge.Amount);
            // The fourth price is only read. Three refills cost 10 + 20 + 40 = 70.
            if (i < 3) _town.Run(new ThDungeonManager.RestoreEnergy());
        }
        Assert.Equal([10, 20, 40, 40], costs);
        Assert.False(new ThDungeonManager.RestoreEnergy().Check(_town.Context));        // The player has only 30 left.
        _town.Pass(TimeSpan.FromDays(1));
        Assert.Equal(10, Dungeon.CostOfRecharge.Amount);
    }

    [Fact]
    public void After_the_trial_every_Monday_brings_another_token()
    {
        Open();
        var tokens = new List<string>();
        // Days cuts off the fraction, so 0 means less than a day. The token changes on days 7, 14
        // and 21: day 9 shows 5 days left, and day 21, where a new week has just begun, the full
        // 7.
        for (var day = 0; day < 22; day += 3, _town.Pass(TimeSpan.FromDays(3)))
            tokens.Add($"{Dungeon.CurrentToken!.Name} {Dungeon.NextTokenRemainingTime.Days}");
        Assert.Equal(
            ["LuckyToken 3", "LuckyToken 0", "LuckyToken 1", "MollyToken 5", "MollyToken 2", "LuckyToken 6", "LuckyToken 3", "MollyToken 7"],
            tokens);
    }

    [Fact]
    public void The_way_in_opens_when_its_requirement_is_met()
    {
        _town = new TestTown();
        _town.Pass(TimeSpan.FromDays(1));
        Assert.False(_town.Area.IsDungeonAvailable);
        // Replaces the town with one whose dungeon has its requirement met from the start.
        Open();
        Assert.True(_town.Area.IsDungeonAvailable);
    }
}
