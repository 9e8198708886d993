/*
 * Reports each required field that a design record leaves empty. The required fields come from two
 * sources: the table, which lists them by class, and the record's own shape, from which IsShown
 * picks the texts and icons. Find joins both for each record and yields one problem for each field
 * without a value. Whether a filled text field names an existing text is left to
 * MentionedTextsExist.
 */
using Shared.Ads;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.GameArea.Quests;
using Shared.GameEvents.ThEvent;
using Shared.IAP;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Moxa.Content.Checks;

/// <summary>
/// The fields that rules and screens use without checking whether they are filled: those listed here, and every name, description and icon.
/// </summary>
public sealed class NeededFieldsAreFilled : ICheck
{
    /// <summary>
    /// An entry also holds for classes derived from its class, and a record collects the fields of
    /// all entries that fit it. When rules or screens begin to use another field without a null
    /// check, it belongs here. Names written as plain strings, such as "_quests", aren't checked by
    /// the compiler: after a field is renamed, the old name would still be looked up, and records
    /// filled in under the new name would be reported.
    /// </summary>
    private static readonly (Type Class, string[] Fields)[] _needed =
    [
        (typeof(GameAreaData),
        [
            nameof(GameAreaData.ExperienceItem), nameof(GameAreaData.CoinItem), nameof(GameAreaData.PremiumItem),
            nameof(GameAreaData.PearlsItem), nameof(GameAreaData.MaterialsItem), nameof(GameAreaData.FoodItem), nameof(GameAreaData.Items),
            nameof(GameAreaData.Currencies), nameof(GameAreaData.Buildings), nameof(GameAreaData.Cats), nameof(GameAreaData.LevelUps),
            nameof(GameAreaData.QuestsConfig), nameof(GameAreaData.InitialItems), nameof(GameAreaData.InitialBuildings),
            nameof(GameAreaData.InitialReward), nameof(GameAreaData.Grids), nameof(GameAreaData.FeaturesConfig),
            nameof(GameAreaData.RateData), nameof(GameAreaData.PremiumExchangeModel), nameof(GameAreaData.ThConfigModel),
            nameof(GameAreaData.OffersConfigModel), nameof(GameAreaData.IapConfigModel), nameof(GameAreaData.DungeonConfigModel),
            nameof(GameAreaData.ThEventConfigModel),
        ]),
        (typeof(CatData),
        [
            nameof(CatData.Prefab), nameof(CatData.PurchaseReward), nameof(CatData.Rarity), nameof(CatData.Behaviour),
            nameof(CatData.LoyaltyItem), nameof(CatData.House), nameof(CatData.Race), nameof(CatData.ClassModel),
            nameof(CatData.WalkSpeedX10), nameof(CatData.RunSpeedX10), nameof(CatData.FastRunSpeedX10),
        ]),
        (typeof(CatRarityData), [nameof(CatRarityData.StartLevel), nameof(CatRarityData.StartSkillLevel)]),
        (typeof(CatSkillData), [nameof(CatSkillData.ClassItem)]),
        (typeof(MinigameData), [nameof(MinigameData.Reward)]),
        (typeof(CollectionData), [nameof(CollectionData.Reward)]),
        (typeof(QuestsConfigModel), ["_quests"]),
        (typeof(QuestData), [nameof(QuestData.Reward)]),
        (typeof(UnlockData), [nameof(UnlockData.FeatureSource)]),
        (typeof(ThConfigModel), [nameof(ThConfigModel.StartWave), nameof(ThConfigModel.BaseWave), nameof(ThConfigModel.StartLevel)]),
        (typeof(ThTargetTypeModel), ["_difficulties"]),
        (typeof(ThModTypeModel), ["_difficulties"]),
        (typeof(ThSimpleObstacleModel), [nameof(ThSimpleObstacleModel.DemandedCat)]),
        (typeof(ThEventModel),
        [
            nameof(ThEventModel.StartTime), nameof(ThEventModel.FinishTime), nameof(ThEventModel.IntermediateChest),
            nameof(ThEventModel.FinalChest),
        ]),
        (typeof(DungeonConfigModel),
        [
            nameof(DungeonConfigModel.StartWave), nameof(DungeonConfigModel.UnlockRequirement), nameof(DungeonConfigModel.TargetModel),
            nameof(DungeonConfigModel.ModModel), "_trialToken",
        ]),
        (typeof(DungeonChestModel), [nameof(DungeonChestModel.Content)]),
        (typeof(OfferData), [nameof(OfferData.CatModel)]),
        (typeof(AdsConfig), [nameof(AdsConfig.Reward)]),
        (typeof(IAPData), [nameof(IAPData.GoogleProductID), nameof(IAPData.AppleProductID), nameof(IAPData.Price)]),
    ];

    /// <summary>
    /// Fields of type TextId and SpriteRef need no entry in the table, because the shape already
    /// supplies them. Concat keeps duplicates, so listing one there as well would report it twice.
    /// The test is for null alone and doesn't judge the value: limits such as a GroupSize above 0
    /// are the work of other checks, here HuntsCanBeLaidOut. A class without an entry in the table
    /// is still checked for its texts and icons.
    /// </summary>
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        let needed = _needed.Where(entry => entry.Class.IsAssignableFrom(record.Shape.Type)).SelectMany(entry => entry.Fields)
        let shown = record.Shape.Fields.Where(field => IsShown(field.Key, field.Value)).Select(field => field.Key)
        from field in needed.Concat(shown)
        where record[field] is null
        select record.Wrong($"it needs {field}.");

    // Not every building can be upgraded, so the text about the upgrade may be missing.
    private static bool IsShown(string field, Type type) =>
        (type == typeof(TextId) || type == typeof(SpriteRef)) && field != nameof(BuildingItem.DescriptionUpgradeID);
}
