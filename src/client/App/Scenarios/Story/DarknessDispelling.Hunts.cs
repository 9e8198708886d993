using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Steps.Camera;
using Game.App.Scenarios.Steps.Ui;
using Game.Managers;
using Game.TreasureHunting;
using Shared.Platform.Scenarios;
using Shared.TreasureHunting.Boards;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;
using static Game.App.Scenarios.Tutorial;
using static Game.App.Scenarios.TutorialExtensions;
using static Game.UI.ScenarioPopups.TutorialPosition;

namespace Game.App.Scenarios.Story;

// The first three hunts.
public static partial class DarknessDispelling
{
    private const string TeamButton = "ThBriefingPopup/TeamButton";
    private const string LuckyOnBoard = "CatLuckyPrefab(Clone)_reference(Clone)";
    private const string HeldText = "ThHudPopup/TextItemHold(Clone)";
    private const float SpeechRadius = 150, ShortRadius = 40;

    /// <summary>The tiles that the player digs in the tutorial, in this order. The last one hides the target of the hunt.</summary>
    private const int FirstTile = 6, SecondTile = 5, MoonTile = 4;

    /// <summary>Seconds after a dig until the board's messages have been shown.</summary>
    private const double MessageTime = 2;

    private static TreasureHuntingGame Board => GameManager.Instance.TreasureHuntingGame;

    public static IScenarioStep FirstAdventure()
    {
        const string card = "ThSelectTeamPopup/ChooseCatView_0", chosen = "ThSelectTeamPopup/SelectedCat_0";
        var askForTeam = Speech(TeamButton).SetRadius(ShortRadius).SetPosition(Left)
            .AddText("tutor.text.t_dialog_adventure_needs_heroes", HighlightWhenPresent(TeamButton), useOverlayClick: false);
        var pickMe = Speech(card).SetPosition(Right).AddText("tutor.text.t_dialog_pick_me", Appears(chosen), useOverlayClick: false);
        var start = Scenario.New().ThenWait(1).Then(HighlightWhenPresent("ThSelectTeamPopup/ButtonGreen")).WithSlot(chosen);
        // The briefing and the choice of the team have separate steps, because the player may close either screen and open it again.
        var pointAtTeam = TellOnce(TeamButton, askForTeam, HighlightWhenPresent(TeamButton));
        var briefing = Scenario.New().ThenWait(1).Then(pointAtTeam).WithSlot(TeamButton);
        var choose = TellOnce(card, pickMe, Appears(chosen)).Or(HighlightWhenPresent(card)).Then(start);
        var team = Scenario.New().ThenWait(1).Then(choose.Forever()).WithSlot("ThSelectTeamPopup");

        var lesson = DialogueOn(HuntHud, Lucky.Says("tutor.text.t_th_goal")).Then(FirstAdventureGameplayIntro());
        return WinHunt(1, briefing.Forever().And(team.Forever()), lesson).ThenWait(3);
    }

    /// <summary>
    /// Teaches how to dig. Only the highlighted tiles take clicks, so the lesson is skipped if the team has too little energy for all of
    /// them.
    /// </summary>
    public static IScenarioStep FirstAdventureGameplayIntro()
    {
        var whereItMayBe = Scenario.New().ThenHighlight3d(blockInteraction: true, LuckyOnBoard, "Tile0", "Tile4", "Tile8")
            .And(HighlightWhenPresent(HeldText, blockInteraction: true).Forever());
        var nearby = AtLucky().AddText("tutor.text.t_th_notification_nearby", whereItMayBe, useOverlayClick: true);
        var close = Speech(HeldText).SetRadius(SpeechRadius).SetPosition(Top)
            .AddText("tutor.text.t_th_notification_close", whereItMayBe, useOverlayClick: true);
        var found = Speech(LuckyOnBoard).SetPosition(Left | Top).SetOffset(new(100, 0)).AddTextPart("tutor.text.t_th_catch_target")
            .Or(HighlightWhenPresent("ThHudPopup/GoalView", blockInteraction: true))
            .Or(HighlightWhenPresent(LuckyOnBoard, blockInteraction: true));
        var admireMoon = Scenario.New().ThenWait(LookingTime).Then(found);

        return Scenario.Sequence(
            AskToDig(FirstTile, "tutor.text.t_th_tap_tile"),
            WaitDigging(FirstTile, HeldText, holdText: true, holdItem: false, nearby),
            AskToDig(SecondTile, "tutor.text.t_th_continue_explore"),
            WaitDigging(SecondTile, HeldText, holdText: true, holdItem: false, close.If(context => context.IsPresent(HeldText))),
            AskToDig(MoonTile, "tutor.text.t_th_continue_explore2"),
            WaitDigging(MoonTile, "ThHudPopup/TextItem(Clone)", holdText: false, holdItem: true, admireMoon)).If(_ => CanDigLesson());
    }

    /// <summary>
    /// Highlights the tile until it is cleared and the board's message is shown, and keeps the message while the handler runs.
    /// </summary>
    public static IScenarioStep WaitDigging(int tile, string message, bool holdText, bool holdItem, IScenarioStep handler)
    {
        var dug = When(() => TileAt(tile) is not { IsCleared: false }).Then(Appears(message).Or(Scenario.Delay(MessageTime)));
        var watch = Scenario.New().ThenHighlight3d(blockInteraction: true, LuckyOnBoard, $"Tile{tile}");
        return dug.Or(watch).Then(handler).UnlessFirst(new HoldTHMessagesProcess(holdText, holdItem));
    }

    public static IScenarioStep SecondAdventure()
    {
        const string recommended = "ThSelectTeamPopup/CatItem";
        var explainHeart = Speech(recommended).SetRadius(ShortRadius).SetPosition(Bottom)
            .AddTextPart("tutor.text.t_dialog_recommended_cat")
            .Or(HighlightWhenPresent(recommended));
        var prepare = HighlightWhenPresent(TeamButton).Then(TellOnce(recommended, explainHeart, Scenario.New()));
        return WinHunt(2, prepare, DialogueOn(HuntHud, Lucky.Says("tutor.text.t_th_fractured_dreams"))).ThenWait(3);
    }

    public static IScenarioStep ThirdAdventure() => WinHunt(3, Scenario.Nothing(), Scenario.New())
        .ThenWait(6)
        .Then(BackInTown())
        .ThenDialogue(Kitty.Says("tutor.text.t_dialog_blossom_moon_needs_home"));

    /// <summary>Asks the player to dig this tile, and ends when the team walks there.</summary>
    private static IScenarioStep AskToDig(int tile, string text)
    {
        var confirmed = Scenario.Race(
            Scenario.New().ThenHighlight3d(blockInteraction: false, LuckyOnBoard, $"Tile{tile}"),
            new KeepInSight(() => TileAt(tile)?.Transform),
            HighlightWhenPresent("RequiredEnergyPopup/TotalEnergyButton").Forever(),
            When(() => TileAt(tile)?.State is null or TileState.Reserved or TileState.Opened or TileState.Cleared));
        return AtLucky().AddText(text, confirmed, useOverlayClick: false);
    }

    private static bool CanDigLesson() =>
        Board.Energy.CanSpend(((int[])[FirstTile, SecondTile, MoonTile]).Sum(tile => TileAt(tile)?.RequiredEnergy ?? 0));

    private static Tile? TileAt(int index) => Board.TileMap.GetTile(index);
    private static ITutorialSpeechBuilder AtLucky() => Speech(LuckyOnBoard).SetRadius(SpeechRadius).SetPosition(Left);
}
