/*
 * Checks what each kind of quest counter counts, and when its quest completes. A test first adds
 * quests to a SampleDesign, then builds a TestTown from it, and finally runs commands or lets time
 * pass and reads the quest's value. The design has to be complete before the town is built, since
 * the town takes its quests from it. Begin does these steps for a single counter in a town with
 * the cat Lucky.
 */
using Shared.Ads;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;
using Shared.TreasureHunting;
using SharedTests.Design;
using SharedTests.GameArea;
using static SharedTests.Design.SampleDesign;
using Result = Shared.TreasureHunting.TreasureHuntingManager.FinishGame.Result;

namespace SharedTests.Quests;

public class CounterTests
{
    private readonly SampleDesign _design = new();
    /// <summary>
    /// Stays null until Begin or the test itself builds the town; the properties below can't be
    /// used before that.
    /// </summary>
    private TestTown _town = null!;

    /// <summary>
    /// Looked up anew each time. A group stands in the list before its quests, so the last entry is
    /// the quest of the last counter added.
    /// </summary>
    private Quest Quest => _town.Area.Quests.Last();
    private Cat Lucky => _town.Area.Cats[0];
    private Building Farm => _town.Area.Buildings.FoodFactory!;

    /// <summary>Begins a quest in a town where Lucky lives.</summary>
    private void Begin(QuestCounter counter)
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, counter);
        _town = new TestTown(design: _design);
        _town.Summon(_design.Lucky);
        // Makes sure that neither building the town nor summoning Lucky has counted already.
        Assert.Equal((true, 0), (Quest.IsActive, Quest.Value));
    }

    private void Give(string items) => _town.Area.Inventory.AddItems(_design.Parse(items), ItemSourceType.Admin, null);

    [Fact]
    public void Finished_minigames_are_counted()
    {
        Begin(Counter<CompleteMinigame>(2));
        // An ordinary minigame and a digging one finish through different commands, and both must
        // count to reach 2.
        _town.Run(new Minigame.Start(Lucky, _design.Stroking));
        _town.Run(new Minigame.Finish(Lucky));
        _town.Run(new Minigame.Start(Lucky, _design.Digging));
        _town.Run(new MinigameDigging.Finish(Lucky, default, 1));
        Assert.True(Quest.IsCompleted);
    }

    [Fact]
    public void Watched_ads_are_counted()
    {
        // A target of 2 keeps the quest open after one ad, so the value can be read before
        // completion.
        Begin(Counter<ViewAdvertise>(2));
        _town.Run(new AdsReward(AdvertisementPlace.CatIndicator));
        Assert.Equal(1, Quest.Value);
    }

    /// <summary>
    /// The farm stands unrotated at x = 1, as the last row shows: going there isn't a move, but
    /// turning it is a rotation. The same command can add to both counters.
    /// </summary>
    [Theory]
    [InlineData(3, GridRotation.Rotate0, 1, 0)]
    [InlineData(3, GridRotation.Rotate90, 1, 1)]
    [InlineData(1, GridRotation.Rotate90, 0, 1)]
    public void Moves_and_rotations_are_counted_separately(int x, GridRotation rotation, long moves, long turns)
    {
        // Added before Begin adds its own quest, so the value for moves comes first in the list
        // below.
        _design.AddQuests("Sun", QuestActivation.Manual, null, Counter<MoveBuilding>(2));
        Begin(Counter<RotateBuilding>(2));
        _town.Run(new Building.Manipulate(Farm, new(x, 0), rotation));
        Assert.Equal([moves, turns], _town.Area.Quests.Where(quest => !quest.IsQuestGroup).Select(quest => quest.Value));
    }

    /// <summary>
    /// Level 0 accepts any level. The upgrade takes the town hall to level 2, so a counter for
    /// level 3 stays at 0, as does one for another building.
    /// </summary>
    [Theory]
    [InlineData("", 0, 1)]                  // any building
    [InlineData("TownHall", 0, 1)]
    [InlineData("TownHall", 2, 1)]
    [InlineData("TownHall", 3, 0)]
    [InlineData("Farm", 0, 0)]
    public void Finished_buildings_are_counted(string name, int level, long count)
    {
        Begin(Counter<UpgradeBuilding>(2, name == "" ? null : _design[name], level));
        var hall = _town.Area.Buildings.TownHall!;
        _town.Run(new BuildingState.Upgrade(hall));
        _town.Pass(TimeSpan.FromHours(1));
        _town.Run(new BuildingState.Finish(hall));
        Assert.Equal(count, Quest.Value);
    }

    [Fact]
    public void A_quest_that_is_fulfilled_already_completes_at_once()
    {
        // The counters come in pairs: one that the new town meets already and one that it doesn't.
        _design.AddQuests("Rain", QuestActivation.Manual, null,
            Counter<UpgradeBuilding>(1, _design.Farm, 1), Counter<UpgradeBuilding>(1, _design.Farm, 2), Counter<UnlockExpansion>(1, _design.Data.Expansions[0]),
            Counter<UnlockExpansion>(1, _design.Data.Expansions[1]));
        _town = new TestTown(design: _design);
        // No time passes, but the town is updated, which lets quests notice what is already
        // fulfilled.
        _town.Pass(TimeSpan.Zero);
        // The first entry is the group itself and is skipped.
        Assert.Equal([true, false, true, false], _town.Area.Quests.Skip(1).Select(quest => quest.IsCompleted));
        _town.Area.ExpansionManager.Current!.ConsumeItems(4);
        _town.Run(new Shared.GameArea.Area.Expansion.Unlock());
        Assert.True(Quest.IsCompleted);
    }

    /// <summary>
    /// Lucky rises to level 2. Without a cat or level this counts as 1, but a counter for exactly
    /// this cat and level jumps to its full target of 5.
    /// </summary>
    [Theory]
    [InlineData("", 0, 1)]
    [InlineData("Lucky", 2, 5)]
    [InlineData("Lucky", 3, 0)]
    [InlineData("Molly", 1, 0)]
    public void Fed_cats_are_counted(string name, int level, long value)
    {
        Begin(Counter<UpgradeCatLevel>(5, name == "" ? null : name == "Lucky" ? _design.Lucky : _design.Molly, level));
        Give("Food:100");
        _town.Run(new Level.Upgrade(Lucky));
        Assert.Equal(value, Quest.Value);
    }

    [Fact]
    public void A_cat_that_comes_grown_counts_as_well()
    {
        // Begin summons only Lucky, so Molly is still missing here. Her arrival at level 1 must
        // count although nobody upgraded her.
        Begin(Counter<UpgradeCatLevel>(1, _design.Molly, 1));
        _town.Summon(_design.Molly);
        Assert.True(Quest.IsCompleted);
    }

    [Fact]
    public void The_best_cat_that_can_still_grow_is_chosen()
    {
        var rain = _design.AddQuests("Rain", QuestActivation.Manual, null, Counter<CompleteMinigame>(1));
        // Sun waits for Rain, so its cat is chosen only after both cats have moved in.
        _design.AddQuests("Sun", QuestActivation.Manual, rain, Counter<UpgradeBestCatLevel>(1));
        _town = new TestTown(design: _design);
        _town.Summon(_design.Molly);            // has no second level
        _town.Summon(_design.Lucky);
        // The list begins with the group, followed by its quest, and the quest has to be completed
        // and collected first. Reverse also copies the two entries, so commands that change the
        // list don't disturb the loop.
        foreach (var quest in _town.Area.Quests.Take(2).Reverse())
        {
            _town.Run(new Quest.DebugComplete(quest));
            _town.Run(new Quest.Collect(quest));
        }
        Assert.Same(_design.Lucky, ((UpgradeBestCatLevel)Quest.Counter!).Model);
        Give("Food:100");
        // Lucky came second and has index 1 here, so the property Lucky would give Molly.
        _town.Run(new Level.Upgrade(_town.Area.Cats[1]));
        Assert.True(Quest.IsCompleted);
    }

    [Fact]
    public void Without_a_cat_that_can_grow_the_next_new_one_is_chosen()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Counter<UpgradeBestCatLevel>(1));
        _town = new TestTown(design: _design);
        // The quest gets its chance to choose while the town has no cats, and must make up for it
        // when Lucky arrives.
        _town.Pass(TimeSpan.Zero);
        _town.Summon(_design.Lucky);
        Assert.Same(_design.Lucky, ((UpgradeBestCatLevel)Quest.Counter!).Model);
    }

    [Fact]
    public void Collected_resources_are_counted_and_the_target_grows_with_the_town()
    {
        Begin(Counter<CollectResource>(100, _design["Food"]));
        // The design asks for 100, but the target is scaled to 300 for this town.
        Assert.Equal(300, Quest.Target);
        _town.Pass(TimeSpan.FromHours(1));
        _town.Run(new SpecializationExtraction.Collect(Farm));
        Assert.Equal((100, "target=300;id_model="),
            (Quest.Value, string.Join(';', Quest.GetDescription().Params!.Select(param => $"{param.Key}={param.Value}"))));
        Quest.Reset();
        Quest.Activate();
        // Scaled again from the design's 100, not from the 300 of the first time.
        Assert.Equal(300, Quest.Target);
    }

    /// <summary>
    /// The loot holds 30 coins and 3 + 1 = 4 things. A hunt that doesn't end in success counts for
    /// none of the three counters, whatever it brought.
    /// </summary>
    [Theory]
    [InlineData(Result.Success, 1, 30, 4)]
    [InlineData(Result.Unknown, 0, 0, 0)]
    public void What_hunts_bring_home_is_counted(Result result, long hunts, long coins, long things)
    {
        _design.AddQuests("Sun", QuestActivation.Manual, null,
            Counter<CompleteTh>(9), Counter<CollectResource>(99, _design["Coins"]), Counter<GatherResource>(9, ItemCategory.Things));
        _town = new TestTown(design: _design);
        var lucky = _town.Summon(_design.Lucky);
        _town.Run(new TreasureHuntingManager.StartGame([lucky]));
        _town.Run(new TreasureHuntingManager.FinishGame(1, 1, _design.Parse("Coins:30 Yarn:3 Bell:1"), result));
        Assert.Equal([hunts, coins, things], _town.Area.Quests.Skip(1).Select(quest => quest.Value));
    }

    [Fact]
    public void Only_spending_is_counted()
    {
        Begin(Counter<SpentResource>(1000, _design["Coins"]));
        _town.Run(new Building.Purchase(_design.Farm, default));
        // A farm costs 50 coins. The 200 coins given next must neither lower nor raise the value,
        // so the second purchase makes it 100.
        Assert.Equal(50, Quest.Value);
        Give("Coins:200");
        _town.Pass(TimeSpan.Zero);
        _town.Run(new Building.Purchase(_design.Farm, default));
        Assert.Equal(100, Quest.Value);
    }

    /// <summary>
    /// The value is the filled share in percent, cut off at the target: 3 of 10 gives 30, 29 of 100
    /// gives 29, and 90 of 100 is held at 30. A storage without capacity counts as 0 instead of
    /// dividing by zero.
    /// </summary>
    [Theory]
    [InlineData(10, 3, 30, 30)]             // 30.000002 in single precision
    [InlineData(100, 29, 30, 29)]
    [InlineData(100, 90, 30, 30)]
    [InlineData(0, 0, 30, 0)]
    public void A_storage_fills(int capacity, int held, long target, long value)
    {
        // Changed in the design before Begin builds the town from it.
        _design.Barn.InitialState.Metrics!.With(new { _resourceCapacity = (long)capacity });
        Begin(Counter<HaveResource>(target, _design.Barn));
        Give($"Food:{held}");
        // The value is refreshed by the town's update, so one is run without letting time pass.
        _town.Pass(TimeSpan.Zero);
        Assert.Equal((value, value == target), (Quest.Value, Quest.IsCompleted));
    }
}
