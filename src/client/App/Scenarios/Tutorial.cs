using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Story;
using Game.Integrations.Accounts;
using Game.Managers;
using Game.Utility;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.StoryState;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios;

/// <summary>
/// The root of all stories, and the chains that they share. The player may do something else at any time: when a screen is closed too
/// early, a chain leads there again.
/// </summary>
public static class Tutorial
{
    public const string TownHall = "TownHall";
    public const string BuildingUpgradeButton = "BuildingActionButtonsPopup_Instance/UpgradeButton";
    public const string CatCard = "CatViewPopup";
    public const string CatPortrait = "CatViewPopup/Cat2DPortraitBox";
    public const string HuntHud = "ThHudPopup";

    /// <summary>Seconds to look at something new, before a dialogue covers it or the camera moves away.</summary>
    public const double LookingTime = 2;

    private const string Portal = "ThPortal", HuntButton = "HudPanel/ArchThBTN", Catopedia = "CatopediaPopup", Shop = "ShopPopup";

    /// <summary>Lets only one piece run at a time, across all stories.</summary>
    public static IScenarioScope Scope { get; } = Scenario.Scope();

    /// <summary>Whether a piece of the story is running, so that other popups have to wait.</summary>
    public static bool IsActive => Scope.IsIsolated(ScenarioActor.Context);

    public static IScenarioStep Build()
    {
        IScenarioStep[] stories =
        [
            DarknessDispelling.Build(Scope), Minigames.Build(Scope), CatGreeting.Build(Scope),
            CatSummoning.Build(Scope), Features.Build(Scope), TokenCollecting.Build(Scope),
        ];
        return Appears(TownHall).Then(When(() => !SignInReminder.IsDue(GameManager.Instance.World)))
            .ThenAll(stories.Select(ReportFailure)).Persist(nameof(Tutorial));
    }

    /// <summary>Reports a failure immediately. The root would report it only after all stories have ended, and some never end.</summary>
    public static IScenarioStep ReportFailure(IScenarioStep story) => Scenario.Step(async context =>
    {
        try { await story.Invoke(context); }
        catch (Exception e) when (!context.IsStopping)
        {
            _ = Task.FromException(e).HandleErrors();
            // A failed story is neither marked as done nor reported again.
            await context.Stopping;
        }
    });

    /// <summary>Waits until no screen is open, and a moment longer, because the next screen may open right after the last one.</summary>
    public static IScenarioStep BackInTown() => Scenario.Delay(0.2).While(IsTownUncovered);

    /// <summary>
    /// Runs a piece of the story once, when no screen is open. All other pieces wait while one is in the scope. So this piece enters only
    /// when the town is free, and leaves again if a screen has opened meanwhile.
    /// </summary>
    public static IScenarioStep TellInTown(this IScenarioStep piece, IScenarioScope scope, string key) =>
        scope.Isolate(piece.Persist(key).If(_ => IsTownUncovered()), BackInTown()).RepeatUntilMarked(key);

    /// <summary>
    /// Leads the player from the preparation through placing and construction, until the building is finished and the player has seen it.
    /// </summary>
    public static IScenarioStep ThenBuild(this IScenarioStep prepare, string building)
    {
        var point = Hired($"{building}/FireWorkPoint");
        var indicator = $"{building}Indicator/UpgradeProgress";
        var confirm = HighlightWhenPresent("BuildingEditButtonsPopup/ConfirmBuildingButton").Forever()
            .While(() => GameManager.Instance.GameAreaObject.EditableBuilding is { Interaction.IsPositionFree: true });
        var place = prepare.Then(Follow(point, 1), confirm.UnlessFirst(IsGone(point)));
        var wait = Scenario.Race(
            HighlightOnArea("BuildingActionButtonsPopup/FinishButton"),
            HighlightOnArea($"{indicator}/Slider/Background", [building], blockInteraction: false),
            FixCamera(point), HighlightOnArea("BuildingUpgradePopup/FinishBTN"));
        var open = Deselect().Then(
            Follow(point, 1),
            HighlightOnArea($"{indicator}/Complete", [building], blockInteraction: false).Or(FixCamera(point)));

        return place.Forever().Unless(() => IsBegun(building))
            .Then(wait.Forever().While(IsInTown).Unless(() => IsReadyToOpen(building)))
            .Then(open.Forever().While(IsInTown))
            .Unless(() => IsBuilt(building))
            .Then(Deselect()).ThenWait(LookingTime).Then(When(CanTalkInTown))
            .If(_ => !IsBuilt(building));
    }

    /// <summary>Ends a selection: the buttons of the selected building would keep the story waiting.</summary>
    private static IScenarioStep Deselect() => Scenario.Step(_ =>
    {
        GameManager.Instance.GameAreaObject.StopSelection();
        return null;
    });

    /// <summary>Leads the player from the preparation to the start of a ruin's restoration.</summary>
    public static IScenarioStep ThenStartRestore(this IScenarioStep prepare, string building, params string[] additionalActors)
    {
        var point = Scenario.Race(
            HighlightOnArea(building, additionalActors, blockInteraction: false),
            HighlightOnArea($"{building}Indicator/RedMark"),
            HighlightWhenPresent(BuildingUpgradeButton),
            FixCamera(building));
        return prepare.Then(point.Forever().While(() => CanBegin(building))).Unless(() => IsBegun(building));
    }

    /// <summary>Leads to the card of a cat: through the Catopedia, or by a click on the cat itself.</summary>
    /// <param name="extension">
    /// Runs when the Catopedia has opened. Until then the cat can't be clicked, so the player can't skip the extension.
    /// </param>
    public static IScenarioStep ReturnToCatPopup(string cat, IScenarioStep? extension = null)
    {
        var openCatopedia = HighlightOnAreaUntilPresent("HudPanel/ArchCotopedialBTN", Catopedia);
        var chooseCat = HighlightWhenPresent($"{Catopedia}/CatopediaItem_{cat}").Or(IsGone(Catopedia));
        var findCat = openCatopedia.Or(PointAt(cat).Forever().While(IsTownUncovered)).Then(chooseCat, IsGone(Catopedia)).Forever();
        return (extension is null ? findCat : openCatopedia.Then(extension, findCat)).Unless(() => CatOnCard == cat).Then(Appears(CatCard));
    }

    public static IScenarioStep ReturnToShopPopup() => HighlightOnAreaUntilPresent("HudPanel/ArchShopBTN", Shop);

    /// <summary>Waits for the shop and points at a building's price, until the shop closes.</summary>
    public static IScenarioStep BuyInShop(string building) =>
        HighlightWhenPresent($"{Shop}/{building}/BtnBuy").Forever().WithSlot(Hired(Shop));

    /// <summary>Points at the portal until a hunt has begun.</summary>
    /// <param name="prepare">Leads through the briefing and the choice of the team.</param>
    public static IScenarioStep PrepareTreasureHunting(IScenarioStep prepare) =>
        PointAt(Portal, HuntButton).While(IsTownUncovered).Or(prepare).ThenWait(1).Forever().While(CanHunt).Unless(() => !IsInTown())
            .Then(Appears(HuntHud)).ThenWait(3);

    public static IScenarioStep ThenCompleteTreasureHunting(this IScenarioStep step) =>
        step.Then(Appears("ThGoalPopup").Or(Appears("ThWinPopup")), IsGone(HuntHud));

    /// <summary>Runs a step in a hunt that has begun, and stops it with the hunt.</summary>
    public static IScenarioStep InsideTreasureHunting(IScenarioStep step) => Scenario.New().ThenWait(3).Then(step).WithSlot(HuntHud);

    /// <summary>Repeats the hunt until it is won, also after a restart.</summary>
    /// <param name="number">How many hunts the player has won when this ends.</param>
    public static IScenarioStep WinHunt(int number, IScenarioStep prepare, IScenarioStep inside) =>
        PrepareTreasureHunting(prepare)
            .Then(inside.ThenCompleteTreasureHunting().UnlessFirst(IsGone(HuntHud)), When(IsInTown))
            .RepeatUntil(_ => HuntsWon >= number);
}
