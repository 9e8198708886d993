/*
 * Plays hunts through their commands and checks how level, wave, points, energy, finds and board
 * change. Most tests use Hunt, which runs StartGame and FinishGame in one go; the others run the
 * commands singly to look at the state in between. Level, wave and points are kept in the town's
 * hunt manager, so the outcome of a hunt depends on those before it. The first successful Hunt
 * ends the tutorial, and many tests call it just for that.
 */
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using SharedTests.Design;
using SharedTests.GameArea;
using static Shared.TreasureHunting.TreasureHuntingManager.FinishGame;

namespace SharedTests.TreasureHunting;

public class HuntTests
{
    private readonly TestTown _town = new();

    private TreasureHuntingManager Hunts => _town.Area.TreasureHunting;

    /// <summary>
    /// Plays one whole hunt with all cats of the town and returns the finished command, whose
    /// results can then be checked. 50 is the energy the team brings back.
    /// </summary>
    private TreasureHuntingManager.FinishGame Hunt(Result result = Result.Success, long spent = 1, string found = "")
    {
        // Only an empty town gets Lucky, so a test that needs a certain team can summon it
        // beforehand.
        if (_town.Area.Cats.Count == 0) _town.Summon(_town.Design.Lucky);
        _town.Run(new TreasureHuntingManager.StartGame(_town.Area.Cats));
        var finish = new TreasureHuntingManager.FinishGame(50, spent, _town.Design.Parse(found), result);
        _town.Run(finish);
        return finish;
    }

    [Fact]
    public void Tutorial_waves_repeat_until_they_are_won_and_then_the_waves_take_turns()
    {
        var waves = new List<string>();
        // Without success the tutorial wave stays and the hunt isn't counted as played.
        Hunt(Result.Unknown);
        Assert.Equal(("Lesson", 0), (Hunts.WaveConfig.Name, Hunts.GamesPlayed));
        Hunt();
        for (var i = 0; i < 5; i++)
        {
            waves.Add($"{Hunts.LevelConfig.Index} {Hunts.WaveConfig.Name} {Hunts.GatheredPoints}");
            Hunt();
        }
        // The third point of level 1 leads to level 2, where the points start at 0 again.
        Assert.Equal(["1 Wave1 1", "1 Wave2 2", "2 Wave1 0", "2 Wave2 1", "2 Wave1 2"], waves);
        // The last hunt of the loop filled level 2, which began again at Wave1 with 0 points, so
        // this one leads to Wave2 with 1 point.
        Hunt();
        // the last level comes again
        Assert.Equal("2 Wave2 1", $"{Hunts.LevelConfig.Index} {Hunts.WaveConfig.Name} {Hunts.GatheredPoints}");
    }

    /// <summary>
    /// The rows mark the limits for this level: a success earns a point up to 14 energy and none at
    /// 15, and 24 costs a point whether the hunt succeeded or not.
    /// </summary>
    [Theory]
    [InlineData(true, 14, 1)]
    [InlineData(true, 15, 0)]
    [InlineData(true, 24, -1)]
    [InlineData(false, 20, 0)]
    [InlineData(false, 24, -1)]
    public void The_points_of_a_hunt_depend_on_its_energy(bool succeeded, int spent, int points)
    {
        Hunt();
        Assert.Equal(points, Hunts.CalculatePlayerResult(succeeded, spent));
    }

    [Fact]
    public void A_hunt_with_bought_energy_gives_no_points_and_one_without_digging_keeps_its_wave()
    {
        Hunt();
        Hunt(Result.Success | Result.EnergyPurchased);
        // The point is the one from the first hunt. The second adds none, yet it counts as played
        // and moves the wave on.
        Assert.Equal((1, "Wave2", 2), (Hunts.GatheredPoints, Hunts.WaveConfig.Name, Hunts.GamesPlayed));
        var seed = Hunts.GameSeed;
        Hunt(spent: 0);
        // Wave and points stay, but the seed is new, so the same wave comes with another board.
        Assert.Equal((1, "Wave2", false), (Hunts.GatheredPoints, Hunts.WaveConfig.Name, seed == Hunts.GameSeed));
    }

    /// <summary>
    /// The rest is shared in proportion to what each cat brought: 30 left of 20 and 40 give 10 and
    /// 20. No cat gets more than its maximum of 50, and the surplus goes to the other: of 100, the
    /// shares would be 33 and 67, but both end at 50.
    /// </summary>
    [Theory]
    [InlineData(30, 10, 20)]
    [InlineData(100, 50, 50)]
    [InlineData(60, 20, 40)]
    [InlineData(0, 0, 0)]
    public void What_is_left_of_the_energy_is_shared(int left, long first, long second)
    {
        // ToArray at the end matters: a lazy query would summon new cats each time it is read.
        var cats = ((int[])[20, 40]).Select(energy =>
        {
            var cat = _town.Summon(_town.Design.Cat($"Cat{energy}", "MollyToken:1", default, _town.Design.CatLevel("", 50, 0)));
            cat.Energy.SetEnergy(energy);
            return cat;
        }).ToArray();
        _town.Run(new TreasureHuntingManager.StartGame(cats));
        Assert.All(cats, cat => Assert.True(cat.IsHidden));
        _town.Run(new TreasureHuntingManager.FinishGame(left, 1, null, Result.Unknown));
        Assert.Equal([first, second], cats.Select(cat => cat.Energy.Value));
        Assert.All(cats, cat => Assert.False(cat.IsHidden));
    }

    /// <summary>
    /// Suspicion and reward are separate. A Premium reported by a failed hunt is flagged, and so
    /// are 4 tokens where the board had 2, though these are still granted. Rewarded adds 100 coins
    /// and 2 tokens to the finds.
    /// </summary>
    [Theory]
    [InlineData(Result.Unknown, "Premium:1", "", true)]
    [InlineData(Result.Success, "Coins:30", "Coins:30", false)]
    [InlineData(Result.Success, "LuckyToken:3", "LuckyToken:3", false)]         // The board had two, and cats can add more.
    [InlineData(Result.Success, "LuckyToken:4", "LuckyToken:4", true)]          // Too many: logged, but granted all the same.
    [InlineData(Result.Success | Result.Rewarded, "Coins:30", "Coins:130 LuckyToken:2", false)]
    public void Found_items_are_kept_only_when_all_targets_were_found(Result result, string found, string kept, bool suspicious)
    {
        var finish = Hunt(result, found: found);
        Assert.Equal((new ItemArray(_town.Design.Parse(kept)).ToString(), suspicious), (finish.Resources.ToString(), finish.IsSuspicious));
        // The town had no LuckyToken before, so the inventory shows exactly what the hunt granted.
        Assert.Equal(finish.Resources.GetAmount("LuckyToken"), _town.Area.Inventory.GetItemAmount(_town.Design["LuckyToken"]).Amount);
        Assert.Equal(2, finish.UnlocksAmount);
    }

    /// <summary>
    /// Finds are stored before the bonus. With room for 120, the 100 found coins go in whole and 20
    /// of the 30 bonus coins follow; with room for 50, half of the finds fit and no bonus does.
    /// Resources names all 130 in each case.
    /// </summary>
    [Theory]
    [InlineData(500, "Count: 1 Items: Coins: 130", "Count: 1 Items: Coins: 30")]
    [InlineData(120, "Count: 1 Items: Coins: 120", "Count: 1 Items: Coins: 20")]
    [InlineData(50, "Count: 1 Items: Coins: 50", "Count: 0, Items: None")]
    public void The_player_gets_what_the_storages_take(long room, string received, string bonus)
    {
        var level = _town.Design.CatLevel("", energy: 50, rest: 0).With(new { CoinsBonus = 30 });
        _town.Summon(_town.Design.Cat("Treasurer", "MollyToken:1", ProfessionType.Treasurer, level));
        // The town has 500 coins already, and can hold 1000.
        _town.Area.Inventory.AddItem(_town.Area.CurrentCoins.Select(500 - room), ItemSourceType.Admin, null);
        var finish = Hunt(Result.Success, found: "Coins:100");
        Assert.Equal((130, received, bonus), (finish.Resources.TotalAmount, finish.Received.ToString(), finish.Bonus.ToString()));
    }

    [Fact]
    public void A_team_that_is_called_back_finds_the_board_as_it_was()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        // DiscardGame needs a running hunt, and StartGame, checked below, needs that none is
        // running.
        Assert.False(new TreasureHuntingManager.DiscardGame().Check(_town.Context));
        _town.Run(new TreasureHuntingManager.StartGame([lucky]));
        Assert.False(new TreasureHuntingManager.StartGame([lucky]).Check(_town.Context));
        // Empties the first pile during the hunt. After DiscardGame it has to hold its 30 again,
        // or items could be taken twice or lost.
        Hunts.Map.ItemInfos[0].Get(100);
        _town.Run(new TreasureHuntingManager.DiscardGame());
        Assert.Equal((75, 30, CatActivity.AI), (lucky.Energy.Value, Hunts.Map.ItemInfos[0].ActualAmount, lucky.Activity));
    }

    [Fact]
    public void The_board_follows_the_town_until_the_team_sets_out()
    {
        Hunt();
        var board = Hunts.Map;
        Assert.Same(board, Hunts.Map);
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        // A warehouse changes what can be found, so the board is made anew while the team is at
        // home. Once it has set out, the board must stay the same object, even when a cat joins
        // the town.
        Assert.NotSame(board, Hunts.Map);
        Assert.Contains(Hunts.Map.ItemInfos, item => item.Item.ItemCategory == ItemCategory.Things);

        _town.Run(new TreasureHuntingManager.StartGame(_town.Area.Cats));
        board = Hunts.Map;
        _town.Summon(_town.Design.Molly);
        Assert.Same(board, Hunts.Map);
    }

    [Fact]
    public void Energy_is_bought_on_the_way()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        var purchase = new TreasureHuntingManager.PurchaseEnergy(20, [lucky]);
        _town.Run(purchase);
        // The town began with 100 Premium, and 20 energy cost 20 of it.
        Assert.Equal((20, 80), (purchase.PurchasedEnergy, _town.Area.CurrentPremium.Amount));
        Assert.False(new TreasureHuntingManager.PurchaseEnergy(1000, [lucky]).Check(_town.Context));
    }

    [Fact]
    public void A_new_migration_counter_assigns_the_hunt_level_again_and_ends_a_running_hunt()
    {
        Hunt();
        _town.Run(new TreasureHuntingManager.StartGame(_town.Area.Cats));
        var newer = new SampleDesign();
        newer.Data.With(new { MigrationCounter = 1 });
        _town.Reload(new DesignModels(newer.Data));
        // One won hunt leaves the team on level 1, so level 2 shows that the level was assigned
        // afresh.
        Assert.Equal((false, 2, "Wave1", CatActivity.AI),
            (Hunts.IsGameStarted, Hunts.LevelConfig.Index, Hunts.WaveConfig.Name, _town.Area.Cats[0].Activity));
    }

    [Fact]
    public void A_hunt_level_and_a_wave_that_are_missing_in_new_design_data_are_replaced()
    {
        Hunt();
        _town.Run(new TreasureHuntingManager.StartGame(_town.Area.Cats));
        var newer = new SampleDesign();
        // With new names for all levels and waves, the names the running hunt began with are no
        // longer found.
        foreach (var level in newer.HuntLevels) level.Name = $"New{level.Index}";
        foreach (var wave in newer.Ring) wave.Name = $"Ring{wave.Index}";
        newer.HuntLevels[0].ModTypeModels[0].Name = "Rocks";
        _town.Reload(new DesignModels(newer.Data));
        _town.Run(new TreasureHuntingManager.DiscardGame());
        Assert.Equal(("New2", "Ring1"), (Hunts.LevelConfig.Name, Hunts.WaveConfig.Name));
        Hunt();
        // The replaced wave has to be part of the ring again, so that the next hunt can move on
        // from it.
        Assert.Equal("Ring2", Hunts.WaveConfig.Name);
    }

    [Fact]
    public void Cats_that_remove_the_obstacles_of_a_board_are_recommended()
    {
        Hunt();
        Assert.Empty(Hunts.GetRecommendedCats());
        Hunt();
        // Lucky is recommended only now because the advice depends on the current board, and each
        // hunt brings the next one.
        Assert.Equal([_town.Design.Lucky], Hunts.GetRecommendedCats());
    }
}
