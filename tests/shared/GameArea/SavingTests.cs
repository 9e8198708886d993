/*
 * Plays a long script of commands in a busy sample town and compares exported player data. One
 * test then tries commands that must be refused and expects the export to stay the same; another
 * packs the script's commands, runs them as one batch in a second town and expects equal exports.
 * Both depend on BusyTown building the same start each time. Script steps are functions because
 * they pick cats, buildings and quests that earlier steps have created, so their order matters.
 * The remaining tests load a saved town with design data in which names or levels have changed.
 */
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;
using Shared.GameArea.WorldMap;
using Shared.GameEvents.ThEvent;
using Shared.IAP;
using Shared.TreasureHunting;
using SharedTests.Design;
using OfferType = Shared.GameArea.Offers.OfferType;

namespace SharedTests.GameArea;

/// <summary>
/// State that isn't saved is missing on the server, whose game then differs from the player's. So this script has to contain every command:
/// add each new one.
/// </summary>
public class SavingTests
{
    /// <summary>Some weeks in a town, past the end of a month. Each command is created from the town in which it runs.</summary>
    private static readonly Func<TestTown, Command>[] _script =
    [
        town => new AreaReward.Collect(town.Area.Area.AreaRewards[0].Id),
        town => new Building.Purchase(town.Design.Farm, new(new(1, 1), GridRotation.Rotate90)),
        town => new BuildingState.Upgrade(town.Area.Buildings.TownHall!),
        _ => new UpdateGameArea(TimeSpan.FromHours(2.3)),
        town => new BuildingState.Finish(town.Area.Buildings.TownHall!),
        town => new BuildingState.Finish(town.Area.Buildings.Extractions[1]),
        town => new Building.Manipulate(town.Area.Buildings.Extractions[1], new(0, 1), GridRotation.Rotate0),
        town => new SpecializationExtraction.Collect(town.Area.Buildings.Extractions[0]),
        town => new BuildingState.Upgrade(town.Area.Buildings.Extractions[0]),
        _ => new UpdateGameArea(TimeSpan.FromDays(1.2)),
        town => new BuildingState.Finish(town.Area.Buildings.Extractions[0]),
        _ => new SpecializationTownHall.CollectDailyReward(),
        town => new Building.Place(town.Design.Fountain, default),
        _ => new GameAreaState.LevelUp(),
        town => new Building.Purchase(town.Design.CatHouse, default),
        town => new Building.Purchase(town.Design.Warehouse, default),
        town => new Cat.Summon(town.Design.Lucky, town.Area.Buildings.CatHouses[0]),
        town => new Cat.ChangeName(town.Area.Cats[0], "Pirate"),
        town => new Level.Upgrade(town.Area.Cats[0]),
        town => new Skill.Upgrade(town.Area.Cats[0].Skills.GetUnlockedSkills().First()),
        town => new Minigame.Start(town.Area.Cats[0], town.Design.Stroking),
        town => new Minigame.Finish(town.Area.Cats[0]),
        town => new Minigame.Start(town.Area.Cats[0], town.Design.Begging),
        town => new MinigamePick.Finish(town.Area.Cats[0], town.Design.Amount("Yarn:1")),
        town => new Minigame.Start(town.Area.Cats[0], town.Design.Digging),
        town => new MinigameDigging.Finish(town.Area.Cats[0], new(1, 0, 2), 60),
        town => new Minigame.Start(town.Area.Cats[0], town.Design.Stroking),
        town => new TreasureHuntingManager.StartGame(town.Area.Cats),
        _ => new TreasureHuntingManager.DiscardGame(),
        town => new TreasureHuntingManager.StartGame(town.Area.Cats),
        town => new TreasureHuntingManager.PurchaseEnergy(1, town.Area.Cats),
        town => new TreasureHuntingManager.FinishGame(20, 10, town.Design.Parse("Coins:30"), TreasureHuntingManager.FinishGame.Result.Success),
        town => new ThDungeonManager.StartGame(town.Area.Cats),
        town => new ThDungeonManager.FinishDungeon(60, town.Design.Parse("Coins:20")),
        _ => new ThDungeonManager.StartDungeon(),
        _ => new UpdateGameArea(TimeSpan.FromDays(1)),
        _ => new ThDungeonManager.RestoreEnergy(),
        town => new ThDungeonManager.FinishDungeon(40, town.Design.Parse("LuckyToken:3")),
        _ => new ThDungeonManager.FinishGame(30, null),
        town => new Quest.DebugComplete(town.Area.Quests.ElementAt(1)),
        town => new Quest.Collect(town.Area.Quests.ElementAt(1)),
        town => new Quest.Collect(town.Area.Quests.First()),
        town => new OffersManager.Purchase(town.Area.OffersManager.Offers.First()),
        town => new ItemInventory.ExchangeItems(town.Design.Parse("Coins:10")),
        town => new ExchangeCurrencyCommand(town.Design.Data.Exchange[0]),
        town => new ItemInventory.DropItem(town.Design["Pearls"]),
        town => new PurchaseProductCommand("pack.a", "Shop"),
        town => new PurchaseManager.NotifyPurchase(town.Design.Shop.Models[0]),
        _ => new Expansion.Unlock(),
        _ => new ThEventManager.Collect(0),
        .. Enumerable.Repeat((TestTown _) => (Command)new UpdateGameArea(TimeSpan.FromDays(1.7)), 20),
        town => new Level.Upgrade(town.Area.Cats[0]),
        town => new Building.Purchase(town.Design.Museum, default),
        town => new Cat.Summon(town.Design.Molly, town.Area.Buildings.CatHouses[0]),
        town => new Collection.Collect(Stars(town)),
        _ => new Expansion.DebugUnlock(),
    ];

    /// <summary>Commands that the rules have to refuse once the script has run.</summary>
    private static readonly Func<TestTown, Command>[] _impossible =
    [
        _ => new AreaReward.Collect(-1),
        town => new Building.Place(town.Design.Fountain, default),
        town => new BuildingState.Upgrade(town.Area.Buildings.TownHall!),
        town => new BuildingState.Finish(town.Area.Buildings.TownHall!),
        town => new SpecializationExtraction.Collect(town.Area.Buildings.TownHall!),
        _ => new GameAreaState.LevelUp(),
        town => new Cat.Summon(town.Design.Lucky, town.Area.Buildings.CatHouses[0]),
        town => new Cat.Summon(town.Design.Molly, town.Area.Buildings.TownHall!),
        town => new Level.Upgrade(town.Area.Cats[0]),
        town => new Skill.Upgrade(town.Area.Cats[0].Skills.GetUnlockedSkills().First()),
        town => new Minigame.Start(town.Area.Cats[0], null!),
        town => new Minigame.Finish(town.Area.Cats[0]),
        town => new MinigameDigging.Finish(town.Area.Cats[0], default, 1),
        town => new MinigamePick.Finish(town.Area.Cats[0], town.Design.Amount("Yarn:100")),
        town => new Collection.Collect(Stars(town)),
        _ => new TreasureHuntingManager.StartGame([]),
        _ => new TreasureHuntingManager.DiscardGame(),
        _ => new TreasureHuntingManager.FinishGame(1, 1, null, TreasureHuntingManager.FinishGame.Result.Success),
        town => new TreasureHuntingManager.PurchaseEnergy(100_000, town.Area.Cats),
        _ => new ThDungeonManager.StartGame([null]),
        _ => new ThDungeonManager.StartDungeon(),
        _ => new ThDungeonManager.FinishDungeon(1, null),
        _ => new ThDungeonManager.FinishGame(1, null),
        town => new Quest.Collect(town.Area.Quests.First()),
        town => new OffersManager.Purchase(Records.Make<OfferData>(new { CatModel = town.Design.Lucky })),
        town => new ItemInventory.ExchangeItems(town.Design.Parse("Premium:1000000")),
        town => new ItemInventory.ExchangeItems(town.Design.Parse("LuckyToken:5 Yarn:-5")),
        _ => new ExchangeCurrencyCommand(Records.Make<ExchangeData>(new { Type = ExchangeType.FillFood, FillPercentage = 100, Pack = new ItemArray() })),
        town => new ItemInventory.DropItem(town.Design.Fountain),
        _ => new PurchaseProductCommand("pack.z", "Shop"),
        _ => new Expansion.Unlock(),
        _ => new ThEventManager.Collect(0),
    ];

    /// <summary>
    /// Runs the whole script first, because the refusals depend on the state it leaves: the only
    /// fountain is placed already, for example, and no treasure hunt is running.
    /// </summary>
    [Fact]
    public void A_refused_command_changes_nothing()
    {
        var town = BusyTown();
        // RunHere skips the comparison with a saved and loaded copy, which the server test makes
        // for the same steps through Run.
        foreach (var step in _script) town.RunHere(step(town));
        // Taken once and not renewed in the loop, so every refused command is measured against the
        // state right after the script.
        var before = town.Context.ExportPlayer().Data;
        foreach (var step in _impossible)
        {
            // The command is created outside Record.Exception. An error while picking its cat or
            // building therefore fails the test and isn't mistaken for a refusal.
            var command = step(town);
            // A refusal shows up in two ways, and both count: the executor returns false, which
            // makes the assertion in RunHere throw, or the command itself throws.
            Assert.True(Record.Exception(() => town.RunHere(command)) is not null, $"{command} was let through.");
            // Compared after each command, so the test stops at the first one that leaves a trace,
            // including one that throws halfway through its work.
            Assert.Equal(before, town.Context.ExportPlayer().Data);
        }
    }

    /// <summary>
    /// Run compares with a freshly loaded copy after each single command. This test instead keeps
    /// one server town going through the whole script, so it also covers what a long batch adds up
    /// to without reloading in between.
    /// </summary>
    [Fact]
    public void The_server_comes_to_the_same_town_from_the_commands_alone()
    {
        // The two towns share no design objects, since each call to BusyTown creates its own. What
        // the server learns of the client's choices can only come through the packed commands.
        var (client, server) = (BusyTown(), BusyTown());
        List<CommandPack> commands = [];
        foreach (var step in _script)
        {
            // Created from the client alone. The server never evaluates a step, so a command has
            // to carry all that identifies its targets.
            var command = step(client);
            client.Run(command);
            // Packing has to follow Run, which gives the command its sequence number and game
            // time. Packed earlier, it would reach the server without them.
            commands.Add(command.Pack());
        }
        // Unpacking with the server's context ties the commands to the server's own town and
        // design data. Time passes there only through the UpdateGameArea commands in the batch.
        new CommandExecutor(server.Context).ExecuteServerBatch(commands.Unpack(server.Context));
        Assert.Equal(client.Context.ExportPlayer().Data, server.Context.ExportPlayer().Data);
    }

    /// <summary>
    /// Renaming an entry in the newer data has the same effect as deleting it, because the save
    /// still holds the old name and no longer finds a match.
    /// </summary>
    [Fact]
    public void Buildings_that_are_missing_in_the_design_data_are_removed()
    {
        var town = new TestTown();
        var newer = new SampleDesign();
        (newer.Barn.Name, newer.Farm.Name, newer.TownHall.InitialState.Name) = ("Silo", "Orchard", "Hut");
        // The export is written with the old names and read with the new models. Barn and farm no
        // longer match a building, and the hall's saved level no longer matches a level.
        town.Reload(new DesignModels(newer.Data));
        // Time passes before AreaLoaded runs, so the town has to survive an update, and another
        // save and load inside Run, straight after loading.
        town.Pass(TimeSpan.FromDays(1));
        town.Run(new AreaLoaded());
        town.Area.CalculateBonuses();
        Assert.Equal(["TownHall", "Vault"], town.Area.Buildings.Select(building => building.Item.Name));
        // The building list and the area's units have to agree. A removed building that stayed
        // among the units would still be found there.
        Assert.Equal(town.Area.Buildings, town.Area.GetUnits<Building>());
        // The hall itself is kept, although its saved level is unknown, and stands at the renamed
        // first level.
        Assert.Equal("Hut", town.Area.Buildings.TownHall!.State.CurrentUpgrade.Name);
    }

    /// <summary>
    /// Saves in the middle of an upgrade and then takes away the level it leads to, together with
    /// the names of the grid and of one expansion.
    /// </summary>
    [Fact]
    public void A_town_loads_when_its_grid_or_a_level_is_missing_in_the_design_data()
    {
        var town = new TestTown();
        town.Run(new BuildingState.Upgrade(town.Area.Buildings.TownHall!));
        // An hour is enough for the hall's upgrade, so it is due when the town is saved but hasn't
        // been finished.
        town.Pass(TimeSpan.FromHours(1));
        var newer = new SampleDesign();
        (newer.Data.Grids[0].Name, newer.Data.Expansions[1].Name) = ("Island", "Meadow");
        // Without a next level, the running upgrade has no target after loading.
        newer.TownHall.InitialState.With(new { Next = (BuildingUpgradeData?)null });
        town.Reload(new DesignModels(newer.Data));
        town.Run(new AreaLoaded());

        // Finishing must still be accepted, or the hall would be stuck in its upgrade. It returns
        // to work at level 1, as there is no level 2 to reach.
        town.Run(new BuildingState.Finish(town.Area.Buildings.TownHall!));
        Assert.Equal((true, 1), (town.Area.Buildings.TownHall!.State.IsWorking, town.Area.Buildings.TownHall.State.Level));
        var land = town.Area.ExpansionManager;
        // The land falls back on the new data: three expansions, the renamed one as the current
        // one, and the cell at (2, 0) still locked.
        Assert.Equal((3, "Meadow", CellState.Locked),
            (land.Expansions.Count, land.Current!.Data.Name, town.Area.Area.GridCells.GetCellState(2, 0)));
    }

    /// <summary>
    /// Throws while the town has no museum, so steps that use it must come after the purchase of
    /// the museum in the script.
    /// </summary>
    private static Collection Stars(TestTown town) => town.Area.Buildings.Museum!.GetSpecialization<SpecializationMuseum>()!.Collections[0];

    /// <summary>A town in which packs, offers, events and quests are active.</summary>
    private static TestTown BusyTown()
    {
        // The design is filled in completely before the town is created from it, because the
        // context takes its models from this data. Nothing here is random, so that two calls give
        // equal towns.
        var design = new SampleDesign();
        // Letters a to d become starter packs and e a regular one. The first two are also the
        // initial packs.
        var packs = "abcde".Select(letter => Pack(letter, letter < 'e' ? ModelType.StarterPack : ModelType.RegularPack)).ToArray();
        // One pack is shown at a time, with a cooldown of one to four days. The script runs for
        // about 36 days, which leaves room for many changes of pack.
        design.Shop.With(new { UnlockRequirement = SampleDesign.Always, ShowPacksAmount = 1, OnePackMinCooldownDays = 1, OnePackMaxCooldownDays = 4, _models = packs, _initialPacks = packs[..2] });
        // Five offers for the same cat that differ only in weight, from 1 to 5, while two are
        // active at a time. A choice that differs between client and server therefore shows in the
        // export.
        var offers = Enumerable.Range(1, 5).Select(weight => Records.Make<OfferData>(new { Type = OfferType.Regular, CatModel = design.Molly, Weight = weight })).ToArray();
        design.Offers.With(new { UnlockRequirement = SampleDesign.Always, Amount = 2, _offerModels = offers });
        // The first event is already running at the start. The second lasts two days, longer than
        // the script's repeated steps of 1.7 days, so an update falls within it. The third begins
        // on day 31 and is still running when the script ends after about 36 days.
        design.Events.With(new
        {
            UnlockRequirement = SampleDesign.Always,
            _eventModels = new[] { Event(design, -1, 4), Event(design, 10, 12), Event(design, 31, 60) },
        });
        // The quests cover manual, generated and daily activation. The script picks quests by
        // position, so adding or reordering them here can change which ones its steps complete and
        // collect.
        design.AddQuests("Rain", QuestActivation.Manual, null, SampleDesign.Counter<CompleteTh>(1));
        design.AddQuests("Jobs", QuestActivation.Generated, null,
            SampleDesign.Counter<SpentResource>(1000, design["Premium"]),
            SampleDesign.Counter<HaveResource>(99, design.Barn), SampleDesign.Counter<UpgradeBestCatLevel>(1));
        design.AddQuests("Early", QuestActivation.Daily, null, SampleDesign.Counter<CompleteMinigame>(1));
        design.AddQuests("Late", QuestActivation.Daily, null, SampleDesign.Counter<MoveBuilding>(2));
        design.Cellar.With(new { UnlockRequirement = SampleDesign.Always });
        // These amounts pay for the script and also limit it: with a single fountain, a second
        // attempt to place one has to fail. The first exchange entry is the one the script uses.
        design.Data.With(new
        {
            InitialItems = design.Parse("Coins:500 Premium:100 Experience:100 Pearls:1 Fountain:1 LuckyToken:10"),
            Exchange = new[] { Records.Make<ExchangeData>(new { Type = ExchangeType.FillFood, FillPercentage = 50, Pack = design.Parse("Food:1") }) },
        });
        var town = new TestTown(design: design);
        // Changes the area directly, without a command, so it isn't part of the batch. Client and
        // server agree on it only because both come from this method.
        town.Area.ExpansionManager.Current!.ConsumeItems(4);
        return town;
    }

    /// <summary>
    /// Name and product ID are the same text, such as "pack.a", which is also what the script
    /// passes when it buys a product.
    /// </summary>
    private static IAPData Pack(char letter, ModelType type)
    {
        // Each pack contains a token of its own, which is created here and not taken from the
        // sample design.
        var token = new CurrencyItem { Name = $"token.{letter}", ItemCategory = ItemCategory.Token };
        return new IAPData { Name = $"pack.{letter}", GoogleProductID = $"pack.{letter}", ModelType = type }
            .With(new { Items = new ItemArray(new ItemAmount(token, 1)) });
    }

    /// <summary>
    /// The days count from TestTown.Start, and a negative start gives an event that began before
    /// the town did.
    /// </summary>
    private static ThEventModel Event(SampleDesign design, int start, int finish) => Records.Make<ThEventModel>(new
    {
        StartTime = TestTown.Start.AddDays(start), FinishTime = TestTown.Start.AddDays(finish),
        _chestRewards = new[] { design.Reward("Coins:1"), design.Reward("Coins:2") }, _gamesBetweenChests = new[] { 1, 1 },
    });
}
