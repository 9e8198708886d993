/*
 * Carries the settings that a town reads through its Config, from items and buildings to levels
 * and quests. The serializer matches members by their numbers, so a number must keep its meaning
 * as long as written data uses it. The private arrays may be null; the lookups of this class read
 * them as empty then. A town calls Initialize before it creates its components, which indexes the
 * unlocks and requirements.
 */
using Game.Protobuf;
using Shared.Ads;
using Shared.GameArea.Area;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Dialogs;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.GameArea.Quests;
using Shared.GameArea.RateUs;
using Shared.GameEvents.ThEvent;
using Shared.IAP;
using Shared.Models;
using Shared.Requirements;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.GameArea;

/// <summary>The root of the design data, in which the rules find all their settings. Many towns share one object.</summary>
[ProtoContract(209)]
public partial class GameAreaData : Model, IModelImport
{
    [ProtoMember(1)] public string Name { get; set; }
    /// <summary>
    /// Experience is an item in the inventory like coins: CanLevelUp compares the amount of this
    /// item with the CumulativeExperience of the next level.
    /// </summary>
    [ProtoMember(2)] public CurrencyItem ExperienceItem { get; private set; }
    [ProtoMember(3)] public CurrencyItem CoinItem { get; private set; }
    [ProtoMember(4)] public CurrencyItem PremiumItem { get; private set; }
    [ProtoMember(5)] public Item[] Items { get; private set; }
    [ProtoMember(6)] public CurrencyItem[] Currencies { get; private set; }
    [ProtoMember(7)] public BuildingItem[] Buildings { get; private set; }
    [ProtoMember(8)] public CatData[] Cats { get; private set; }
    /// <summary>
    /// May be in any order, because GameAreaState sorts its own copy. The player's level is an
    /// index into that copy: at 4, the fifth lowest entry is the current one. Inserting a lower
    /// level therefore shifts what an index means.
    /// </summary>
    [ProtoMember(9)] public PlayerLevelData[] LevelUps { get; private set; }
    [ProtoMember(11)] public CatBehaviourData[] CatBehaviours { get; private set; }
    [ProtoMember(12)] public QuestsConfigModel QuestsConfig { get; private set; }
    [ProtoMember(13)] public ItemArray InitialItems { get; private set; }
    /// <summary>
    /// A new town adds these in array order, before InitialItems. Units are numbered as they are
    /// added, so the order affects the ids of the buildings.
    /// </summary>
    [ProtoMember(14)] public InitialBuilding[] InitialBuildings { get; private set; }
    [ProtoMember(15)] public CurrencyItem PearlsItem { get; private set; }
    [ProtoMember(16)] public CurrencyItem MaterialsItem { get; private set; }
    [ProtoMember(17)] public CatSkillData[] CatSkills { get; private set; }
    [ProtoMember(18)] public GridCellsData[] Grids { get; private set; }
    [ProtoMember(19)] public CurrencyItem FoodItem { get; private set; }
    [ProtoMember(21)] public ExchangeData[] Exchange { get; private set; }
    [ProtoMember(22)] private CollectionData[]? _collections;
    [ProtoMember(23)] private ExpansionData[]? _expansions;
    [ProtoMember(24)] public FeaturesData FeaturesConfig { get; private set; }
    [ProtoMember(25)] private MinigameData[]? _minigames;
    /// <summary>
    /// Only the unlocks that are written out. CreateUnlockLookup derives more from the requirements
    /// of building upgrades.
    /// </summary>
    [ProtoMember(26)] private UnlockData[]? _unlocks;
    [ProtoMember(27)] private DialogModel[]? _dialogModels;
    [ProtoMember(28)] private CatRaceModel[]? _raceModels;
    [ProtoMember(30)] public RateData RateData { get; private set; }
    [ProtoMember(31)] public int MaxPlayerLevelValue { get; private set; }
    [ProtoMember(32)] private Requirement[]? _requirements;
    [ProtoMember(33)] public CurrencyItem AdsItem { get; private set; }
    [ProtoMember(34)] private AdsConfig[]? _adsConfigs;
    [ProtoMember(35)] public PremiumExchangeModel PremiumExchangeModel { get; private set; }
    [ProtoMember(36)] public ThConfigModel ThConfigModel { get; private set; }
    /// <summary>
    /// A new town emits this in its area, at X 3 and Z -5, after InitialItems have gone straight
    /// into the inventory.
    /// </summary>
    [ProtoMember(38)] public ItemArray InitialReward { get; private set; }
    [ProtoMember(39)] public OffersConfigModel OffersConfigModel { get; private set; }
    [ProtoMember(40)] public IapConfigModel IapConfigModel { get; private set; }
    [ProtoMember(41)] public DungeonConfigModel DungeonConfigModel { get; private set; }
    [ProtoMember(42)] public ThEventConfigModel ThEventConfigModel { get; private set; }
    /// <summary>
    /// A town migrates when its own counter differs from this one, whether lower or higher, and
    /// then copies it. So a town at 2 migrates once for a 3, and would do so again if this went
    /// back to 2.
    /// </summary>
    [ProtoMember(43)] public int MigrationCounter { get; private set; }

    // Does nothing, because the towns that use the data call Initialize, which creates the lookups.
    void IModelImport.PostImport() { }
}
