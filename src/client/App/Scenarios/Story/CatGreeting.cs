using Game.App.Scenarios.Actors;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>Each cat introduces itself once on its card, usually right after it was summoned.</summary>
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

    public static IScenarioStep Build(IScenarioScope scope) => Scenario.Parallel(Cats.Select(name =>
    {
        var cat = $"Cat{name}";
        // If another piece of the story is running, or the card closes too early, the cat speaks the next time that its card is open.
        return scope.Isolate(Greeting(name), condition: null).While(() => StoryState.CanSpeakOnCard(cat)).Persist(StoryLine + name);
    }));

    /// <summary>A speech of the cat on the card.</summary>
    public static ITutorialSpeechBuilder AtPortrait() =>
        Speech(Tutorial.CatPortrait).SetPosition(TutorialPosition.Right).SetOffset(new(0, 200));

    private static IScenarioStep Greeting(string cat)
    {
        var text = $"summon.greeting.cat{cat.ToLowerInvariant()}";
        var hello = AtPortrait().AddTextPart(text);
        // This cat talks nonsense, which Lucky translates.
        return cat == "Fluffy"
            ? hello.Then(DialogueOn(Tutorial.CatCard, Speaker.Lucky.Says($"{text}_skill")))
            : hello.AddTextPart($"{text}_skill");
    }
}
