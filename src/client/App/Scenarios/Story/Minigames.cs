using Game.App.Scenarios.Actors;
using Game.Gameboard.Minigames;
using Game.UI.ScenarioPopups;
using Shared.Assets;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>
/// Introduces the first search for a cat and the first request for an item. A cat's bubble may close before it is clicked: then the
/// introduction lets other pieces run, and waits for the next bubble.
/// </summary>
public static class Minigames
{
    public const string StoryLine = "Minigames_";

    private const string GuidanceKey = StoryLine + "GuidanceCat", PickKey = StoryLine + "Pick";
    private const string GuidanceBubble = "BubblePopup_UIBubbleIconCat", PickBubble = "BubblePopup_Thing";
    private const string TargetId = GuidanceSearchRule.TargetIdSlot, Target = GuidanceSearchRule.TargetSlot;
    private const float Radius = 150;

    /// <summary>How many seconds a bubble may take to open its screen after a click.</summary>
    private const double OpeningTime = 3;

    public static IScenarioStep Build(IScenarioScope scope) => Scenario.Parallel(
        scope.Isolate(PlayGuidance(), GuidanceCatReady()).RepeatUntilMarked(GuidanceKey),
        scope.Isolate(PlayPick(), PickReady()).RepeatUntilMarked(PickKey)).Persist(StoryLine);

    public static IScenarioStep GuidanceCatReady() => Ready(GuidanceBubble);
    public static IScenarioStep PickReady() => Ready(PickBubble);

    public static IScenarioStep PlayGuidance()
    {
        const string wanted = "MinigameSearchPopup/GuidanceCatBubble";
        var letsFind = Speech(wanted).SetPosition(TutorialPosition.Bottom)
            .AddTextPart(TextParams.Format("tutor_guidance_cat.text.lets_find", "id_cat", TargetId))
            .Or(HighlightWhenPresent(wanted));
        // Don't use PointAt here: it waits until no popup is open, but the search is itself a popup.
        var showTarget = HighlightWhenPresent(Target).Or(FixCamera(Target));
        var found = Speech(Target).SetRadius(Radius).SetPosition(TutorialPosition.Bottom)
            .AddText(TextParams.Format("tutor_guidance_cat.text.finish", "id_cat", TargetId), showTarget, useOverlayClick: false);
        var search = letsFind.Then(found).UnlessFirst(IsGone(wanted)).ThenWait(Tutorial.LookingTime);
        var invitation = TextParams.Format("tutor_guidance_cat.text.start", "id_cat", MinigameSession.SenderIdSlot);
        return Invite(GuidanceBubble, invitation, search.Persist(GuidanceKey), wanted);
    }

    /// <summary>If the player has the item, the bubble opens the warehouse; if not, a dialog that says where to find the item.</summary>
    public static IScenarioStep PlayPick() => Invite(
        PickBubble, TextParams.Format("tutor_pick.text.start"), Scenario.New().Persist(PickKey), "FindItemPopup", "PickWarehousePopup");

    private static IScenarioStep Ready(string bubble) =>
        Tutorial.BackInTown().Cycle().ActivateOn(Appears(bubble)).DeactivateOn(IsGone(bubble));

    /// <summary>
    /// Highlights a bubble, and continues only if one of the bubble's screens has opened. Also ends when a cat's card opens, because a new
    /// cat has to introduce itself.
    /// </summary>
    private static IScenarioStep Invite(string bubble, TextParams text, IScenarioStep next, params string[] screens)
    {
        var speech = Speech(bubble).SetRadius(Radius).SetPosition(TutorialPosition.Left)
            .AddText(text, PointAt(bubble), useOverlayClick: false);
        return speech.Then(Scenario.Delay(OpeningTime)).Or(Scenario.Race(screens.Append(Tutorial.CatCard).Select(Appears)))
            .Then(next.If(context => screens.Any(context.IsPresent)))
            .If(context => context.IsPresent(bubble) && StoryState.IsTownUncovered());
    }
}
