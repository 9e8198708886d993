/*
 * Builds the design data of one small town in memory, from which tests create their model
 * databases. The constructor adds plain items first, then the buildings whose costs and rewards
 * look those items up by name, then links buildings to the resource they hold, and last gathers it
 * all into Data. Strings such as "Coins:5" pass through Parse and Amount to the indexer, so a name
 * has to be added before a string mentions it.
 */
using System.Globalization;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.GameArea.Rewards;
using Shared.GameEvents.ThEvent;
using Shared.IAP;
using Shared.Requirements;
using static SharedTests.Design.Records;

namespace SharedTests.Design;

/// <summary>
/// The design data of a very small town: something for every rule, and round numbers. A test that needs another number changes it before it
/// creates its town.
/// </summary>
public sealed partial class SampleDesign
{
    /// <summary>
    /// Keyed by the names that the strings use. The constructor copies the values into arrays for
    /// Data, so an item that enters the dictionary later is found by the indexer but is absent from
    /// Data.
    /// </summary>
    private readonly Dictionary<string, Item> _items = [];

    public SampleDesign()
    {
        foreach (var name in (string[])["Coins", "Food", "Materials", "Premium", "Pearls", "Experience"]) Add(name, ItemCategory.Currency);
        foreach (var name in (string[])["Yarn", "Bell"]) Add(name, ItemCategory.Things);
        foreach (var name in (string[])["LuckyToken", "MollyToken"]) Add(name, ItemCategory.Token);
        Add("Surprise", ItemCategory.Special);
        Add("Lamp", ItemCategory.ExpansionUnlock);
        Add("Door", ItemCategory.Special);

        // "Coins:100" and "Experience:50" are looked up while this statement runs, so the
        // currencies have to be there already.
        TownHall = Add("TownHall", ItemCategory.TownHall,
            Level(1, 0, TownHallMetrics(premium: 10, daily: 1)),
            Level(2, 3600, TownHallMetrics(premium: 20, daily: 2), "Coins:100", Reward("Experience:50")));
        // The requirement of the second level holds the TownHall object itself, so TownHall must
        // be assigned before Farm is built. At both levels the capacity equals ten hours of
        // income: 1000 / 100 and 2000 / 200.
        Farm = Add("Farm", ItemCategory.Extraction,
            Level(1, 60, Make<ExtractionMetrics>(new { _incomePerHour = 100L, _resourceCapacity = 1000L }), "Coins:50"),
            Level(2, 3600, Make<ExtractionMetrics>(new { _incomePerHour = 200L, _resourceCapacity = 2000L }), "Coins:50", null,
                Make<HaveBuildingRequirement>(new { Name = "GreatHall", BuildingModel = TownHall, BuildingLevel = 2 })));
        Barn = Add("Barn", ItemCategory.Storage, Level(1, 0, Capacity(1000)), Level(2, 60, Capacity(2000)));
        Vault = Add("Vault", ItemCategory.Storage, Level(1, 0, Capacity(1000)));
        Warehouse = Add("Warehouse", ItemCategory.Warehouse, Level(1, 0, Capacity(20)));
        CatHouse = Add("CatHouse", ItemCategory.CatHouse, Level(1, 0, Make<CatHouseMetrics>(new { _catCapacity = 2 })));
        Museum = Add("Museum", ItemCategory.Museum, Level(1, 0, null));
        Fountain = Add("Fountain", ItemCategory.Decoration, Level(1, 0, null));
        // Farm and Barn get the very same Food object, so what the one yields is what the other
        // stores. Coins have a store in Vault but no building here that extracts them.
        Farm.ResourceItem = Barn.ResourceItem = this["Food"];
        Vault.ResourceItem = this["Coins"];

        // Runs last because ToArray copies what the dictionary holds at this moment. The level-ups
        // stand in the order 2, 1, 3, so nothing that reads them may take the position in the
        // array for the level. The 500 initial coins cover the second level of TownHall (100) as
        // well as a level of Farm (50).
        Data = Make<GameAreaData>(new
        {
            Name = nameof(GameAreaData),
            CoinItem = this["Coins"], FoodItem = this["Food"], MaterialsItem = this["Materials"],
            PremiumItem = this["Premium"], PearlsItem = this["Pearls"], ExperienceItem = this["Experience"],
            Items = _items.Values.ToArray(),
            Currencies = _items.Values.OfType<CurrencyItem>().ToArray(),
            Buildings = _items.Values.OfType<BuildingItem>().ToArray(),
            Cats = new[] { Lucky, Molly }, FeaturesConfig = Features, QuestsConfig = Quests, ThConfigModel = Hunts, DungeonConfigModel = Cellar,
            LevelUps = new[] { PlayerLevel(2, 100), PlayerLevel(1, 0), PlayerLevel(3, 300) },
            Grids = new[] { Grid("1122", "1133") },
            _collections = new[] { Stars },
            _expansions = new[] { Expansion(1, 0), Expansion(2, 4), Expansion(3, 6) },
            InitialBuildings = new[] { Standing(TownHall, 0, 0), Standing(Farm, 1, 0), Standing(Barn, 0, 1), Standing(Vault, 1, 1) },
            InitialItems = Parse("Coins:500 Premium:100"),
            InitialReward = Parse("Food:50"),
            PremiumExchangeModel = Prices, IapConfigModel = Shop, OffersConfigModel = Offers, ThEventConfigModel = Events,
        });
    }

    public GameAreaData Data { get; }

    public BuildingItem TownHall { get; }
    public BuildingItem Farm { get; }
    public BuildingItem Barn { get; }
    public BuildingItem Vault { get; }
    public BuildingItem Warehouse { get; }
    public BuildingItem CatHouse { get; }
    public BuildingItem Museum { get; }
    public BuildingItem Fountain { get; }

    /// <summary>
    /// Both requirements are static and so shared by all designs in the process: a test that
    /// changed one of them would change it for the other tests too.
    /// </summary>
    public static Requirement Always { get; } = Make<PlayerLevelRequirement>(new { Name = "Always", _level = 1 });
    public static Requirement Never { get; } = new StubFalseRequirement { Name = "Never" };

    /// <summary>
    /// These initializers run before the constructor's body, which is why Data can already refer to
    /// them. Shop, Offers and Events all carry the Never requirement.
    /// </summary>
    public IapConfigModel Shop { get; } = Make<IapConfigModel>(new { Name = "Shop", UnlockRequirement = Never });
    public OffersConfigModel Offers { get; } = Make<OffersConfigModel>(new { Name = "Offers", UnlockRequirement = Never });
    public ThEventConfigModel Events { get; } = Make<ThEventConfigModel>(new { Name = "Events", UnlockRequirement = Never });

    public PremiumExchangeModel Prices { get; } = Make<PremiumExchangeModel>(new
    {
        Name = "Prices", PerHour = 10, PerCoinsPerHour = 2, PerFoodPerHour = 2, PerMaterialsPerHour = 3,
        PerToken = 5, PerThing = 4, PerOfferToken = 10, PerEnergyPerHour = 30, MinigameCoef = 1m,
    });

    /// <summary>
    /// An unknown name throws KeyNotFoundException, so a misspelt cost or reward fails while the
    /// design is built and not later in a test.
    /// </summary>
    public Item this[string name] => _items[name];

    /// <summary>"Coins:5 Food:1" as an array.</summary>
    public ItemArray Parse(string items) => new(items.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Amount));

    /// <summary>"Coins:5" as an amount.</summary>
    public ItemAmount Amount(string item) =>
        item.Split(':') is [var name, var amount]
            ? new(this[name], long.Parse(amount, CultureInfo.InvariantCulture))
            : throw new FormatException(item);

    /// <summary>
    /// Without further arguments there are zero draws and an empty candidate array, so
    /// Reward("Experience:50") consists of its guaranteed part alone.
    /// </summary>
    public Reward Reward(string guarantee, int draws = 0, params PossibleItemModel[] candidates) =>
        Make<Reward>(new { _guarantee = Parse(guarantee), _possibleAmount = draws, _possible = candidates });
}
