using Game.App.Scenarios.Actors;
using Game.UI.ScenarioPopups;
using Shared.Assets;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>
/// Leads through the first search for a cat and the first wish for a thing. A cat's bubble may go before it is clicked: then the
/// introduction gives its turn back, and waits for the next one.
/// </summary>
public static class Minigames
{
    public const string StoryLine = "Minigames_";

    private const string GuidanceKey = StoryLine + "GuidanceCat", PickKey = StoryLine + "Pick";
    private const string GuidanceBubble = "BubblePopup_UIBubbleIconCat", PickBubble = "BubblePopup_Thing";
    private const string Sender = "MinigameSession#senderId", TargetId = "GuidanceSearchRule#targetId", Target = "GuidanceSearchRule#target";
    private const float Radius = 150;

    /// <summary>Seconds in which a bubble that was clicked has opened its screen.</summary>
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
            .Or(HighlightOnArea(wanted));
        var found = Speech(Target).SetRadius(Radius).SetPosition(TutorialPosition.Bottom)
            .AddText(TextParams.Format("tutor_guidance_cat.text.finish", "id_cat", TargetId), PointAt(Target), useOverlayClick: false);
        var search = letsFind.Then(found).UnlessFirst(Scenario.Absent(Sender)).ThenWait(0.1);
        var invitation = TextParams.Format("tutor_guidance_cat.text.start", "id_cat", Sender);
        return Invite(GuidanceBubble, invitation, screen: wanted, search.Persist(GuidanceKey));
    }

    public static IScenarioStep PlayPick() =>
        Invite(PickBubble, TextParams.Format("tutor_pick.text.start"), screen: "FindItemPopup", Scenario.New().Persist(PickKey));

    private static IScenarioStep Ready(string bubble) => Tutorial.BackInTown().Cycle().ActivateOn(Appears(bubble)).DeactivateOn(IsGone(bubble));

    /// <summary>Points at a bubble, and goes on only if the player has got to its screen.</summary>
    private static IScenarioStep Invite(string bubble, TextParams text, string screen, IScenarioStep next)
    {
        var speech = Speech(bubble).SetRadius(Radius).SetPosition(TutorialPosition.Left).AddText(text, PointAt(bubble), useOverlayClick: false);
        return speech.Then(Scenario.Delay(OpeningTime)).Or(Appears(screen))
            .Then(next.If(context => context.IsPresent(screen)))
            .If(context => context.IsPresent(bubble) && StoryState.IsTownCalm());
    }
}
