using Game.App.Scenarios.Actors;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>A cat that has just been summoned says who it is and what it does, once.</summary>
public static class CatGreeting
{
    public const string StoryLine = "CatGreeting_";

    /// <summary>Model names without their "Cat". The first three cats of the town are missing: the main story introduces them.</summary>
    public static IReadOnlyList<string> Cats { get; } =
    [
        "Bat", "Bengal", "BlueBeard", "Cheshire", "Druid", "Elf", "Fairy", "Fluffy", "Gwynwyfar", "Indiana", "KingArthur", "Knight",
        "Legiomury", "Leprechaun", "Mermaid", "Misty", "Monk", "Morgana", "Murrlin", "Murrmy", "Pharaoh", "Pinocchio", "Rapunzel",
        "RedHood", "RobinHood", "Samedi", "Shadow", "SnowWhite", "Sun", "Unicorn", "Valkyrie", "Viking",
    ];

    public static IScenarioStep Build(IScenarioScope scope)
    {
        var portrait = Appears(Tutorial.CatPortrait);
        var loop = Scenario.Loop(CatSummoning.NewCatTrigger(), CatSummoning.GetPopupCatName, portrait);
        foreach (var cat in Cats)
        {
            // One whose turn comes when the card has closed gives the turn back, and waits for the next card.
            var attempt = Greeting(cat).Persist(StoryLine + cat).If(context => context.IsPresent(Tutorial.CatPortrait));
            loop.AddCase($"Cat{cat}", scope.Isolate(attempt, portrait).RepeatUntilMarked(StoryLine + cat));
        }
        return loop.Persist(StoryLine);
    }

    /// <summary>A speech of the cat on the card.</summary>
    public static ITutorialSpeechBuilder AtPortrait() =>
        Speech(Tutorial.CatPortrait).SetPosition(TutorialPosition.Right).SetOffset(new(0, 200));

    private static IScenarioStep Greeting(string cat)
    {
        var text = $"summon.greeting.cat{cat.ToLowerInvariant()}";
        var hello = AtPortrait().AddTextPart(text);
        // Only Lucky understands what the mayor says.
        return cat == "Fluffy" ? hello.ThenDialogue(Speaker.Lucky.Says($"{text}_skill")) : hello.AddTextPart($"{text}_skill");
    }
}
