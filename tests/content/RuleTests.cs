/*
 * Runs the content checks on the game's own data, once as it stands and once for each of many
 * small mistakes. For a mistake, `Change` edits one field of one record, the check is run on the
 * whole content, and the record is then put back. The contents are shared by the tests of this
 * class, so this putting back is what keeps one case from disturbing the next. The remaining tests
 * run on the untouched data and expect no problem, no missing art and no complaint from simulated
 * players.
 */
using Moxa.Content;
using Moxa.Content.Checks;
using Moxa.Engine;
using Newtonsoft.Json.Linq;

namespace ContentTests;

/// <summary>The game's own content has no mistakes, and each of these changes adds the expected mistake.</summary>
public class RuleTests
{
    /// <summary>
    /// Shared because reading the content for each of the many cases would be repeated work. xUnit
    /// runs the tests of one class one after another, so two changes never overlap.
    /// </summary>
    private static readonly Contents _contents = Contents.Read(ContentFolder.Path);

    /// <summary>
    /// A row gives the check, the record, the path of the field, its new value and a part of the
    /// expected message. The value is JSON, where a text needs its own quotes, as in "'Fish'", and
    /// an empty value removes the field. Numbers in the messages follow from the content together
    /// with the change: a TownGrid made 51 wide should have 51 x 52 = 2652 cells but still has
    /// 2704, which is 52 x 52. When the content is rebalanced, such numbers have to be adapted here
    /// too.
    /// </summary>
    [Theory]
    [InlineData(typeof(NeededFieldsAreFilled), "GameAreaData", "InitialItems", "", "it needs InitialItems")]
    [InlineData(typeof(SingleBuildingsStandFromTheStart), "Barn", "ItemCategory", "'TownHall'", "there is a TownHall already")]
    [InlineData(typeof(SingleBuildingsStandFromTheStart), "StandingMuseum", "Building", "'Barn'", "exactly one Museum stands in a new town")]
    [InlineData(typeof(StoragesStandForTheFirstItems), "GameAreaData", "InitialItems.list[0].Item", "'Fish'", "gets 350 Fish, and there is room for 0")]
    [InlineData(typeof(IncomeIsNeverZero), "FishPond1Worth", "_incomePerHour", "0", "_incomePerHour has to be above 0")]
    [InlineData(typeof(BuildingStepsLeadUp), "TownHall3", "ConstructionDuration", "0", "paid for and never finished")]
    [InlineData(typeof(BuildingStepsLeadUp), "Barn3", "Level", "4", "it follows Barn2, so its Level has to be 3")]
    [InlineData(typeof(BuildingStepsLeadUp), "Barn10", "Next", "'Barn2'", "Next leads back to Barn2")]
    [InlineData(typeof(RequiredLevelsExist), "NeedsTownHall10", "BuildingLevel", "11", "TownHall has no level 11")]
    [InlineData(typeof(PricesFitTheirStorage), "TownHall2", "_price.list[0].Amount", "9999", "CoinStorage holds 1500")]
    [InlineData(typeof(NeededFieldsAreFilled), "CatMoon", "LoyaltyItem", "", "it needs LoyaltyItem")]
    [InlineData(typeof(NeededFieldsAreFilled), "Pearls", "Icon", "", "it needs Icon")]
    [InlineData(typeof(AmountsAreAboveZero), "TownHall2", "_price.list[1].Amount", "-80", "the amount of Planks has to be above 0")]
    [InlineData(typeof(CatsAreReadyToCome), "CatMoon", "Purchase.Item", "'CatLuckyTag'", "CatLuckyTag calls CatLucky already")]
    [InlineData(typeof(CatsAreReadyToCome), "CatMoon", "_skillInfos[0].UnlockRequirement", "'NeedsCatLevel2'", "its first skill has to be open at its first level, 1")]
    [InlineData(typeof(CatsAreReadyToCome), "CatMoon", "_skillInfos[1].UnlockRequirement", "'NeedsTownHall1'", "a skill's UnlockRequirement has to be a CatLevelRequirement")]
    [InlineData(typeof(EveryCatFindsABed), "HouseAttic3Worth", "_catCapacity", "0", "cats want to live here")]
    [InlineData(typeof(CatLevelsLeadUp), "CatLevel4", "RestoreEnergyPerHour", "0", "rest that brings it back")]
    [InlineData(typeof(DrawsArePossible), "FoundThingSock", "_possible.MinAmount", "3", "from 3 to 1 is no amount")]
    [InlineData(typeof(DrawsArePossible), "FoundThingSock", "_itemCategory", "'Token'", "it would bring cats before their chapter")]
    [InlineData(typeof(PlacesCoverTheTown), "E03", "ExpansionId", "7", "its ExpansionId has to be 3")]
    [InlineData(typeof(PlacesCoverTheTown), "TownGrid", "Width", "51", "has 2704 cells instead of 2652")]
    [InlineData(typeof(BuildingsStandOnFreeLand), "StandingMuseum", "X", "50", "it doesn't stand on land")]
    [InlineData(typeof(BuildingsStandOnFreeLand), "StandingHealingTent", "X", "12", "StandingHealingTent stands there")]
    [InlineData(typeof(BuildingsStandOnFreeLand), "StandingCoinStorage", "Y", "24", "several places at once")]
    [InlineData(typeof(TownLevelsRise), "TownLevel1", "CumulativeExperience", "5", "the first asks for 0")]
    [InlineData(typeof(EventsFollowOneAnother), "StarFair2027-01-01", "FinishTime", "'2027-01-20 00:00:00Z'", "and the one before until")]
    [InlineData(typeof(CollectionsShowCatsOnce), "FarOffPoster", "_items[0]", "'Coins'", "it has to show cats, and each of them once")]
    [InlineData(typeof(HabitsIncludeWalking), "Sleepy", "Actions[0]", "'SleepySleep'", "they need Walk")]
    [InlineData(typeof(QuestsFindTheirGroup), "Chapter2Task1", "Parents", "", "a task names its group")]
    [InlineData(typeof(QuestsFindTheirGroup), "Chapter3", "Parents[0]", "'Chapter1'", "the chapter before it, Chapter2")]
    [InlineData(typeof(CountersKnowWhatToCount), "SmallJob14", "Counter.Model", "'TownHall'", "its Model has to be the storage")]
    [InlineData(typeof(TasksSayTheirLevel), "Chapter2Task1", "Counter.Level", "2", "'Chapter2Task1.about' has to say the level")]
    [InlineData(typeof(RatesAreAboveZero), "WorthInGlints", "PerToken", "0", "PerToken has to be above 0")]
    [InlineData(typeof(RefillsFillAStorage), "FishRefill50", "FillPercentage", "70", "up to 50 %, or 100 %")]
    [InlineData(typeof(OffersAreEnough), "Offers", "Amount", "30", "a day shows 29 offers")]
    [InlineData(typeof(OffersAreEnough), "CatCheshireSale", "CatModel", "'CatViking'", "CatViking has another offer")]
    [InlineData(typeof(PacksSayTheirAmount), "GlintsBowl", "Amount", "0", "the 260 that it brings")]
    [InlineData(typeof(ParcelsHoldOneCat), "CornetParcel", "Items.list[0].Item", "'Coins'", "the tokens of exactly one cat")]
    [InlineData(typeof(AdsAreShownOnceAPlace), "FilmAfterDig", "Payer", "true", "there are 2 ads for ThRestoreEnergy with Payer True")]
    [InlineData(typeof(ParallelListsMatch), "LanternsRing3", "_amounts[0]", "", "_obstacles, _amounts have 2, 1 entries")]
    [InlineData(typeof(AbilitiesKnowWhatToShow), "HighlightMaxResource1", "Item1", "", "it needs an Item1")]
    [InlineData(typeof(AbilitiesKnowWhatToShow), "HighlightRandomTarget1", "Item1", "'Coins'", "of the kind Token or ExpansionUnlock")]
    [InlineData(typeof(HuntsCanBeLaidOut), "Ring3Board", "TilesAmount", "5", "on 5 tiles")]
    [InlineData(typeof(HuntsCanBeLaidOut), "Ring3Moons", "Amount", "0", "Ring3 needs 1 targets or more")]
    [InlineData(typeof(HuntsCanBeLaidOut), "Ring6", "Next", "'Ring2'", "the last wave has to lead back to BaseWave")]
    [InlineData(typeof(HuntsCanBeLaidOut), "DigLevel30", "ModEnergy", "40", "a tile with scenery takes 46 energy")]
    [InlineData(typeof(FirstHuntsAreLessons), "Lesson1Board", "BoardWidth", "5", "the first board needs 4 x 3 tiles")]
    [InlineData(typeof(FirstHuntsAreLessons), "DigLevel1", "OtherTilesCoinsPercentage", "40", "tile 5 holds coins")]
    [InlineData(typeof(FirstHuntsAreLessons), "Lesson2", "_guarantee.Amount", "2", "all tokens of a cat")]
    [InlineData(typeof(FirstHuntsAreLessons), "E02", "UnlockAmount", "2", "the second after the third")]
    [InlineData(typeof(FirstHourIsNeverStuck), "GameAreaData", "InitialItems.list[0].Amount", "200", "the story's first buildings cost 410 coins")]
    [InlineData(typeof(FirstHourIsNeverStuck), "Barn1Reward", "_guarantee.list[1].Amount", "5", "its reward has to feed a cat once: 15 Fish")]
    [InlineData(typeof(FirstHourIsNeverStuck), "TownLevel2", "CumulativeExperience", "90", "TownHall has to reach it")]
    [InlineData(typeof(DungeonHasAWayOut), "Room2Board", "TilesAmount", "10", "the door or a chest might find none")]
    [InlineData(typeof(DungeonHasAWayOut), "GoldChest2", "_guarantee.list[0].Item", "'Coins'", "a gold chest has to guarantee a token")]
    [InlineData(typeof(MentionedTextsExist), "CatMoon", "TitleID.Key", "'CatMoon.nom'", "there is no text 'CatMoon.nom'")]
    [InlineData(typeof(NamesHaveTheirTexts), "Digs", "MaxTitleIdPostfix", "44", "there is no text 'dig.title.44'")]
    [InlineData(typeof(FirstHourIsNeverDull), "Features", "GenerateMinigameCooldown", "600", "nothing to do for")]
    [InlineData(typeof(DaysBringNews), "Chapter20Task1", "Counter.Target", "99", "brought nothing new")]
    [InlineData(typeof(StoryIsToldForFree), "Chapter20Task1", "Counter.Target", "99", "11 chapters weren't told after 40 days")]
    [InlineData(typeof(StoryIsToldForFree), "SmallJob1", "Counter.Target", "99", "no task could be done for")]
    public void A_mistake_is_found(Type check, string record, string field, string value, string message)
    {
        // This is the record inside the shared contents and not a copy, so the check sees the
        // change. A record that has been renamed in the data fails here with a null reference.
        var json = _contents.Design.Find(record)!.Json;
        // The copy has to be taken before the change, as it is the only way back.
        var whole = json.DeepClone();
        try
        {
            Change(json, field, value);
            // The check is created from its type and so needs a constructor without parameters.
            // One matching problem is enough, because a single change can cause further ones; the
            // message is compared by a part of it, with upper and lower case told apart.
            Assert.Contains(((ICheck)Activator.CreateInstance(check)!).Find(_contents),
                problem => problem.What.Contains(message, StringComparison.Ordinal));
        }
        finally
        {
            // Puts the fields back into the same object, which the contents still hold; a new
            // object in the variable would change nothing there. It stands in `finally` because a
            // failed assertion would otherwise leave the mistake in place for the following tests.
            json.ReplaceAll(whole.Children().ToArray());
        }
    }

    /// <summary>
    /// Depends on the cases above having restored their records, since it reads the same contents.
    /// </summary>
    [Fact]
    public void The_games_own_content_has_none() => Assert.Empty(ContentCheck.Run(_contents));

    [Fact]
    public void Every_model_and_picture_that_the_data_names_is_made() =>
        Assert.DoesNotContain(new ArtList(_contents.Design, ContentFolder.Path).Entries, art => !art.IsMade);

    /// <summary>
    /// These checks let players play through the content, so they also notice what no single record
    /// shows, such as a stretch with nothing to do.
    /// </summary>
    [Fact]
    public void Simulated_players_have_no_complaints()
    {
        Assert.Empty(new FirstHourIsNeverDull().Find(_contents));
        Assert.Empty(new DaysBringNews().Find(_contents));
        Assert.Empty(new StoryIsToldForFree().Find(_contents));
    }

    /// <summary>
    /// Removes, adds or replaces one field, depending on whether the value is empty and whether the
    /// path finds something. The path may lead into lists and inner objects, as in
    /// `InitialItems.list[0].Item`.
    /// </summary>
    private static void Change(JObject json, string field, string value)
    {
        // Gives null when the record doesn't have the field, which is no mistake here: some cases
        // add one.
        var old = json.SelectToken(field);
        // A field's value hangs below a property, and the property has to go as a whole, name
        // included. An entry of a list has the list as its parent and is removed alone: without
        // `_amounts[0]`, LanternsRing3 has 1 amount left for 2 obstacles. The field has to exist
        // for this case.
        if (value.Length == 0) (old!.Parent is JProperty property ? property : old).Remove();
        else if (old is null) json[field] = JToken.Parse(value);
        else old.Replace(JToken.Parse(value));
    }
}
