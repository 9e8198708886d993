/*
 * Builds the town steps that Build chains into the stages of the main tutorial: opening the gift,
 * meeting cats, restoring or buying buildings and feeding Lucky. The public methods mostly compose
 * steps, while the conditions inside read StoryState when the steps run, so guidance follows what
 * the player has done by then. Piece stores a mark for a finished step, so inner pieces let a
 * restarted stage skip what was already told. Buy, FeedOnce, Meet, WhileOnCard and LeaveCard hold
 * the recurring ways through shop, card and Catopedia.
 */
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Steps.Ui;
using Game.App.Scenarios.Steps.Ui.Popup;
using Game.Managers;
using Game.UI;
using Game.UI.Dialogs;
using Game.UI.ScenarioPopups;
using Shared.Assets;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;
using static Game.App.Scenarios.StoryState;
using static Game.App.Scenarios.Tutorial;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios.Story;

// The pieces that play in the town.
public static partial class DarknessDispelling
{
    /// <summary>Waits for the stored consent, not for a click on its button, which is missing if the player agreed earlier.</summary>
    public static IScenarioStep ShowIntro() =>
        When(() => GameManager.Instance.World.Preferences.Has(LoadingScreen.GdprSaveKey)).Then(new ShowIntroMovie());

    /// <summary>
    /// The house comes first and the gift second, each behind its own check: the request is left
    /// out if the house is already begun, and the gift is left out if no area reward remains.
    /// </summary>
    public static IScenarioStep OpenGift()
    {
        const string gift = "CoinsPrize_0", house = "HouseLight";
        // The gift is pointed at for 4 seconds at most, then the dialogue starts even if the
        // player did nothing. The popup waits for CanBegin, because its accept button is
        // highlighted next and the purchase has to be possible by then.
        var askForHouse = PointAt(gift, blockInteraction: true).Or(Scenario.Delay(4))
            .ThenDialogue(GiftBox.Says("tutor.text.t_dialog_hello_who_is_there"))
            .Then(When(() => CanBegin(house)), Scenario.Step(ShowUpgradePopup),
                HighlightWhenPresent("SuggestUpgradeBuildingPopup/AcceptButton"));
        // Forever never ends by itself. Only the HasGift condition in the returned chain ends this
        // step, once the reward has been taken.
        var openGift = Dialogue(GiftBox.Says("tutor.text.t_dialog_help_me_get_out")).Then(PointAt(gift).Forever());

        return askForHouse.If(_ => !IsBegun(house))
            .Then(Buy(house, "TutorialPoint01").ThenBuild(house))
            .Then(openGift.Unless(() => !HasGift));
    }

    /// <summary>
    /// Returns a completed task without waiting for the popup; the highlight that follows in
    /// OpenGift waits for its button. CatModel throws if the configuration has no cat of that name.
    /// </summary>
    public static Task ShowUpgradePopup(IScenarioContext context)
    {
        var content = PopupExtension.CreatePurchaseHouseContent(CatModel(Lucky.IconId).House, handleAccept: null);
        SuggestUpgradeBuildingPopup.TryOpenVoid(content with { Description = TextParams.Format("tutor.text.t_build_any_cat_home") });
        return Task.CompletedTask;
    }

    /// <summary>
    /// Only the greeting has its own mark, "DarknessDispelling2_Meet_CatLucky". After a restart
    /// before the whole piece is finished, the way to the portal and the last dialogue run again,
    /// but not the greeting.
    /// </summary>
    public static IScenarioStep SummonLucky() => Meet(Lucky, CatGreeting.AtPortrait()
            .AddText("tutor.text.t_catview_lucky_looking_after_us", "tutor.button.yup")
            .AddText("tutor.text.t_catview_lucky_been_hiding", "tutor.button.poor_baby")
            .AddTextPart("tutor.text.t_catview_lucky_last_keeper")
            .AddTextPart("tutor.text.t_catview_lucky_waited")
            .AddTextPart("tutor.text.t_catview_lucky_banish_the_fog"))
        .Then(LeaveCard(), Follow("ThPortal", 2))
        .ThenDialogue(Lucky.Says("tutor.text.t_dialog_tap_portal"));

    /// <summary>
    /// The collider step accompanies only the start of the restoration, since UnlessFirst applies
    /// to the chain built so far. BackInTown precedes the dialogue so that it isn't told over an
    /// open screen.
    /// </summary>
    public static IScenarioStep RestoreTownHall() => Scenario.New().ThenStartRestore(TownHall, $"{TownHall}/TownHallDown")
        .UnlessFirst(new TurnOnTownhallBottomColliders())
        .ThenBuild(TownHall)
        .Then(BackInTown())
        .ThenDialogue(Lucky.Says("tutor.text.t_dialog_townhall"), Lucky.Says("tutor.text.t_dialog_find_other_cats"));

    /// <summary>
    /// The cat that the text ids call Blossom is the speaker Kitty, so the greeting is stored under
    /// "Meet_CatKitty". Renaming that id would lose the mark and repeat the greeting in existing
    /// towns.
    /// </summary>
    public static IScenarioStep SummonBlossom() => Meet(Kitty, CatGreeting.AtPortrait()
            .AddTextPart("tutor.text.t_catview_blossom_hello")
            .AddTextPart("tutor.text.t_catview_blossom_nature"))
        .Then(LeaveCard())
        .ThenDialogue(Lucky.Says("tutor.text.t_dialog_lucky_others_okay"), Kitty.Says("tutor.text.t_dialog_blossom_hid"));

    /// <summary>
    /// Moon's introduction has to stay last: Build puts this step directly into the stage with the
    /// key "Observatory", so the mark set at its end is ObservatoryKey, which stands for that
    /// introduction.
    /// </summary>
    public static IScenarioStep RestoreObservatory()
    {
        const string observatory = "HouseObservatory";
        // A quick player may have restored the observatory already.
        var ask = Piece(Dialogue(Lucky.Says("tutor.text.t_dialog_restore_observatory")).If(_ => !IsBuilt(observatory)), "Ask_Observatory");
        var restore = BackInTown().Then(Follow(observatory, 1)).ThenStartRestore(observatory).ThenBuild(observatory);
        // Closing the card ends the greeting, and with it this step, even if Moon hasn't finished.
        return BackInTown().Then(ask, restore)
            .Then(ReturnToCatPopup(Moon.IconId)).ThenWait(1)
            .Then(WhileOnCard(CatGreeting.AtPortrait()
                .AddTextPart("tutor.text.t_catview_moon_hello")
                .AddTextPart("tutor.text.t_catview_moon_skill")));
    }

    public static IScenarioStep RestoreTrainingGround() => Scenario.New().ThenStartRestore("TrainingGround").ThenBuild("TrainingGround");

    /// <summary>
    /// The complaint and the meal have their own marks, so a restart in between doesn't repeat
    /// them. The closing dialogue has none and is covered only by the mark that Build sets for the
    /// whole piece.
    /// </summary>
    public static IScenarioStep BuildFoodStorage()
    {
        const string barn = "Barn", place = "TutorialPoint02", catopedia = "CatopediaPopup";
        var explain = DialogueOn(catopedia,
            Kitty.Says("tutor.text.t_catopedia_this_is_catopedia"),
            Kitty.Says("tutor.text.t_catopedia_skills_and_habits"),
            Kitty.Says("tutor.text.t_catopedia_new_cats"),
            Kitty.Says("tutor.text.t_dialog_feed_lucky"));

        DialogueMessageContext[] hunger =
        [
            Lucky.Says("tutor.text.t_dialog_feel_stronger"),
            Lucky.Says("tutor.text.t_dialog_tired_hungry"),
            Lucky.Says("tutor.text.t_dialog_other_cats_hungry"),
        ];
        // Both variants share the three lines about hunger; only the second adds the request to
        // build, which would be pointless once the barn is begun.
        var (talk, ask) = (Dialogue(hunger), Dialogue([.. hunger, Kitty.Says("tutor.text.t_dialog_build_food_storage")]));
        // The variant is chosen when the step runs, not when the scenario is built, because the
        // player may buy the barn in the meantime. Both share one mark, so only one of them is
        // told.
        var complain = Piece(Scenario.Step(context => (IsBegun(barn) ? talk : ask).Invoke(context)), "Ask_FoodStorage");
        // The explanation belongs to the Catopedia screen on the way to Lucky's card. Once it has
        // been read, later visits get an empty scenario instead.
        var meal = Dialogue(Lucky.Says("tutor.text.t_dialog_what_are_we_waiting"))
            .Then(ReturnToCatPopup(Lucky.IconId, TellOnce(catopedia, explain, Scenario.New())), FeedOnce(Lucky));

        // The shop guidance also stops when the barn's actor appears. The preview has the same
        // name as the building, so it is enough to end the guidance.
        return BackInTown().Then(Follow(place, 1), complain)
            .Then(Buy(barn, place).UnlessFirst(Appears(barn)).ThenBuild(barn))
            .Then(BackInTown())
            .Then(Piece(meal, $"Feed_{Lucky.IconId}"), BackInTown())
            .ThenDialogue(
                Kitty.Says("tutor.text.t_dialog_like_the_food"),
                Lucky.Says("tutor.text.t_dialog_food_disappeared"),
                Lucky.Says("tutor.text.t_dialog_snacking_often"),
                Kitty.Says("tutor.text.t_dialog_trust_keeper"),
                Lucky.Says("tutor.text.t_dialog_hungry_again"),
                Kitty.Says("tutor.text.t_dialog_save_world"));
    }

    /// <summary>Leads to the shop and to a building's price in it, until the shop closes.</summary>
    private static IScenarioStep Buy(string building, string place) =>
        ReturnToShopPopup().Then(BuyInShop(building)).Or(FixCamera(place)).While(() => CanBegin(building));

    /// <summary>Leads the player to the cat's card and its feed button, again and again until the cat has eaten or can't be fed.</summary>
    private static IScenarioStep FeedOnce(Speaker cat) => Scenario.Step(context =>
    {
        // The town must already have the cat, because FindCat returns null otherwise.
        var level = FindCat(cat.IconId)!.Level;
        // The value at the start of the step is the baseline: from 3, the loop ends when 4 or more
        // is read, or when CanFeed turns false. A restart takes a new baseline.
        var hungry = level.Value;
        return ReturnToCatPopup(cat.IconId).Then(WhileOnCard(HighlightWhenPresent("CatViewPopup/FeedButton")))
            .Forever().Unless(() => level.Value > hungry || !level.CanFeed()).Invoke(context);
    });

    /// <summary>A cat introduces itself on its card. A restart doesn't repeat that.</summary>
    private static IScenarioStep Meet(Speaker cat, IScenarioStep greeting) =>
        Piece(ReturnToCatPopup(cat.IconId).Then(WhileOnCard(greeting)), $"Meet_{cat.IconId}");

    /// <summary>Runs a step that belongs to an open cat card, and stops the step when the card is closed.</summary>
    private static IScenarioStep WhileOnCard(IScenarioStep step) => step.UnlessFirst(IsGone(CatCard));

    /// <summary>
    /// The highlight on the close button repeats forever, so only BackInTown ends the first part,
    /// whichever way the player takes. The pause of LookingTime follows in either case.
    /// </summary>
    private static IScenarioStep LeaveCard() => HighlightWhenPresent("CatViewPopup/BtnFindCat")
        .Then(HighlightWhenPresent("CatopediaPopup/CloseButton").Forever()).Or(BackInTown())
        .ThenWait(LookingTime);
}
