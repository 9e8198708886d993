/*
 * Waits until the dungeon can be opened, then lets Moon introduce it in the town and explains the
 * team popup behind its door. Build joins DungeonReady and DungeonIntro and stores the progress
 * under the story line. Explain makes the single hints on the popup.
 */
using Game.App.Scenarios.Actors;
using Game.Gameboard;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>Introduces what the town has unlocked: the dungeon.</summary>
public static class Features
{
    public const string StoryLine = "Features_";

    private const string Dungeon = "Dungeon", DungeonButton = "HudPanel/ArchDangeBTN", Team = "ThSelectTeamPopup";

    public static IScenarioStep Build(IScenarioScope scope) =>
        DungeonReady().Then(DungeonIntro().TellInTown(scope, StoryLine + Dungeon)).Persist(StoryLine);

    /// <summary>
    /// Waits until the dungeon can be opened. While its entrance lies in the darkness, a click there opens nothing, and a highlight would
    /// block all other clicks.
    /// </summary>
    public static IScenarioStep DungeonReady() => Appears(DungeonButton).Then(When(() => !DungeonObject.IsInTheDark));

    public static IScenarioStep DungeonIntro()
    {
        // Pointing lasts 2 seconds at most before Moon speaks. The second pointing leads to the
        // door and its button, but only while no hunt or dungeon is running.
        var showDoor = PointAt(Dungeon, blockInteraction: true).Or(Scenario.Delay(2))
            .ThenDialogue(
                Moon.Says("tutor_features.text.dungeon_1"),
                Moon.Says("tutor_features.text.dungeon_2"),
                Moon.Says("tutor_features.text.dungeon_3"),
                Moon.Says("tutor_features.text.dungeon_4"))
            .Then(PointAt(Dungeon, DungeonButton).While(StoryState.IsInTown));
        var explainTeam = Scenario.Sequence(
            Explain("CatOfWeek/TokenImage", TutorialPosition.Left, 150, "tutor_features.text.dungeon_5"),
            Explain("EnergyCurrent", TutorialPosition.Bottom, 150, "tutor_features.text.dungeon_6"),
            Explain("ChooseCatView_0", TutorialPosition.Right, 0, "tutor_features.text.dungeon_7", "tutor_features.text.dungeon_8"),
            Explain("ChestItem", TutorialPosition.Bottom, 150, "tutor_features.text.dungeon_9", "tutor_features.text.dungeon_10"));
        // Opening the team popup cuts the first half short, even in the middle of Moon's lines,
        // and closing it drops the remaining hints. Either way the introduction goes on to its
        // end.
        return showDoor.UnlessFirst(Appears(Team)).Then(explainTeam.UnlessFirst(IsGone(Team)));
    }

    /// <summary>
    /// Several texts become parts of one speech at the same actor. The part is relative to the
    /// popup: "ChestItem" becomes "ThSelectTeamPopup/ChestItem".
    /// </summary>
    private static IScenarioStep Explain(string part, TutorialPosition position, float radius, params string[] texts)
    {
        var actor = $"{Team}/{part}";
        var speech = Speech(actor).SetPosition(position).SetRadius(radius);
        foreach (var text in texts) speech.AddTextPart(text);
        return speech.Or(HighlightWhenPresent(actor));
    }
}
