/*
 * Builds the cats of the sample design with their levels, skills and minigames, and the settings
 * they depend on. Named records are kept in properties that create them once, because DesignModels
 * refuses two different records with the same name. Cat links the levels made by CatLevel and
 * wraps them in a CatData, and With then adds what only one cat has.
 */
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Requirements;
using Shared.TreasureHunting.Models;
using static SharedTests.Design.Records;

namespace SharedTests.Design;

/// <content>Two cats, and methods to add more.</content>
public sealed partial class SampleDesign
{
    /// <summary>
    /// A cat that digs from the first level on and jumps from the second. Its first meal costs food, and the second more food and a token.
    /// </summary>
    public CatData Lucky => field ??= Cat("Lucky", "LuckyToken:2", ProfessionType.Adventurer,
        CatLevel("", energy: 100, rest: 30),
        CatLevel("Food:10", energy: 120, rest: 40).With(new { _addCost = Amount("MollyToken:1"), ClassItemAmount = 2, Reward = Reward("Yarn:1") }),
        CatLevel("Food:20", energy: 150, rest: 50)).With(new
        {
            OfferType = OfferType.TH, LoyaltyItem = this["Yarn"],
            _skillInfos = new[] { Skill("Dig", 1), Skill("Jump", 2) },
            _minigames = new[] { new CatMinigameData(Stroking, 10), new CatMinigameData(Digging, 10), new CatMinigameData(Begging, 10) },
        });

    /// <summary>A cat that helps others to rest.</summary>
    public CatData Molly => field ??= Cat("Molly", "MollyToken:1", ProfessionType.Yogi, CatLevel("", energy: 100, rest: 30).With(new { EnergyBonus = 5 }))
        .With(new { OfferType = OfferType.TH, LoyaltyItem = this["Bell"], ThTokenWeight = 3, TokenLvlDifficulty = 2 });

    /// <summary>
    /// Both cats have to be in town before the collection can be rewarded.
    /// </summary>
    public CollectionData Stars =>
        field ??= Make<CollectionData>(new { Name = "Stars", _items = new Model[] { Lucky, Molly }, Reward = Reward("Pearls:1") });

    /// <summary>
    /// Tests may change these values with With, and the numbers they expect rest on them: a
    /// relation that starts at 50, is fed up to 80 and loses a point each 60 seconds.
    /// </summary>
    public FeaturesData Features { get; } = Make<FeaturesData>(new
    {
        Name = "Features", StartCatRelationValue = 50, MaxFeedCatRelationValue = 80, CatRelationDecreaseSpeedSec = 60, MinigameMaxValue = 2,
    });

    public MinigameData Stroking => field ??= Minigame<MinigameDataCare>("Stroking", 0, 100);

    /// <summary>A game for cats whose relation to the player is at least 60.</summary>
    public MinigameData Digging => field ??= Minigame<MinigameDataDigging>("Digging", 60, 100);

    /// <summary>A game that a cat only asks for if the player has some yarn.</summary>
    public MinigameData Begging => field ??= Minigame<MinigameDataPick>("Begging", 50, 50).With(new
    {
        Requirements = new[] { Make<ItemExistsRequirement>(new { Name = "HasYarn", _category = ItemCategory.Things, _name = "Yarn" }) },
    });

    /// <summary>
    /// Numbers the levels from 1 and links them in the given order: Lucky1 leads to Lucky2 and
    /// Lucky3, whose Next is null. The level records are changed in place, so don't share one
    /// between cats, and at least one is needed as the start level.
    /// </summary>
    public CatData Cat(string name, string tokens, ProfessionType profession, params CatLevelData[] levels)
    {
        for (var i = 0; i < levels.Length; i++)
            levels[i].With(new { Name = $"{name}{i + 1}", Level = i + 1, Next = levels.ElementAtOrDefault(i + 1) });
        return Make<CatData>(new
        {
            Name = name, Purchase = Amount(tokens), PurchaseReward = Reward("Experience:10"), Profession = profession,
            Rarity = Make<CatRarityData>(new { StartLevel = levels[0], StartSkillLevel = SkillLevel }),
        });
    }

    /// <summary>
    /// The cost is the food for reaching this level, and an empty string means none. The _addCost
    /// and ClassItemAmount of a level are paid on leaving it: at level 2 Lucky's meal costs 20 food
    /// from level 3, and one token and two yarn from level 2.
    /// </summary>
    public CatLevelData CatLevel(string cost, long energy, long rest) => Make<CatLevelData>(new
    {
        Cost = cost == "" ? null : Amount(cost), MaxEnergy = energy, RestoreEnergyPerHour = rest,
    });

    /// <summary>
    /// All cats of a design share these two steps. CostAmount is paid in the cat's own token, so
    /// Lucky needs three LuckyTokens for the second step.
    /// </summary>
    private CatSkillLevelData SkillLevel => field ??= Make<CatSkillLevelData>(new
    {
        Name = "Learner", Level = 1, Next = Make<CatSkillLevelData>(new { Name = "Master", Level = 2, CostAmount = 3, Reward = Reward("Bell:1") }),
    });

    /// <summary>
    /// Creates new records on each call, named after the skill: Dig, DigAbility and DigFrom. A name
    /// can therefore be used only once in a design.
    /// </summary>
    private SkillInfo Skill(string name, int catLevel) => new(
        Make<CatSkillData>(new
        {
            Name = name, ClassItem = this["Yarn"],
            _abilityModels = new[] { Make<TreasureHuntingAbilityModel>(new { Name = $"{name}Ability", Type = TreasureHuntingAbility.OpenEmptyTile }) },
        }),
        Make<CatLevelRequirement>(new { Name = $"{name}From", _catLevel = catLevel }));

    private T Minigame<T>(string name, int relationMin, int relationMax) where T : MinigameData, new() => Make<T>(new
    {
        // A win adds 15 to the relation, and an unfinished game ends after 60 seconds.
        Name = name, RelationMin = relationMin, RelationMax = relationMax, RelationIncrease = 15, Lifetime = 60, Reward = Reward("Yarn:2"),
    });
}
