using ClientTests;
using Game.App.Scenarios;
using Game.App.Scenarios.Story;
using Game.Localization;
using Game.UI;
using Game.UI.ScenarioPopups;
using Moxa.Engine;

namespace PlaythroughTests;

/// <summary>Records each text that the cats say, and whose card was open at the time. Can check that no text was left out.</summary>
internal sealed class Gossip
{
    private const string King = TokenCollecting.StoryLine + "CatKingArthur";
    private const int KingsParts = 6;

    /// <summary>The last stage of the main story begins when this expansion is unlocked.</summary>
    private const int LastStage = 4;

    private readonly TestTown _town;
    private HashSet<string> _lastHeard = [];

    public Gossip(TestTown town)
    {
        _town = town;
        town.World.On(Stage.FrameEnd, Listen);
    }

    /// <summary>The keys of the texts, in the order in which they were said.</summary>
    public List<(string Text, string? Card)> Said { get; } = [];

    /// <summary>The marks of all pieces of the story that haven't been told yet although their speakers are in town.</summary>
    public IEnumerable<string> Untold =>
        Greeted.Select(cat => CatGreeting.StoryLine + cat)
            .Concat(((string[])["Moon", "Monk", "Bat", "Elf"]).Where(IsInTown).Select(cat => CatSummoning.StoryLine + cat))
            .Concat(Enumerable.Range(1, Math.Min(StoryState.TimesMarked(King), KingsParts)).Select(part => $"{King}_{part}"))
            .Concat(StoryState.IsDarknessLifted(LastStage) ? [DarknessDispelling.StoryLine] : [])
            .Where(mark => !_town.Game.IsMarked(mark));

    private static IEnumerable<string> Greeted => CatGreeting.Cats.Where(IsInTown);

    /// <summary>Checks that each cat has introduced itself once, on its own card, and that the main story has skipped no text.</summary>
    public void AssertNothingIsLost()
    {
        foreach (var cat in Greeted)
        {
            var greeting = $"summon.greeting.cat{cat.ToLowerInvariant()}";
            Assert.Equal([(greeting, $"Cat{cat}"), (greeting + "_skill", $"Cat{cat}")], Said.Where(line => line.Text == greeting || line.Text == greeting + "_skill"));
        }
        var heard = Said.Select(line => line.Text).ToHashSet();
        var story = StoryTexts();
        Assert.Empty(story[..(story.FindLastIndex(heard.Contains) + 1)].Except(heard));
    }

    private static bool IsInTown(string cat) => StoryState.HasCat($"Cat{cat}");

    /// <summary>
    /// Texts that may be missing: they ask for a building, and are skipped if the town has it already. The first is shown in a dialog, and
    /// no cat ever says it.
    /// </summary>
    private static readonly string[] _wishes =
        ["tutor.text.t_build_any_cat_home", "tutor.text.t_dialog_restore_observatory", "tutor.text.t_dialog_build_food_storage"];

    /// <summary>The keys of the main story's texts, in the order in which they are told.</summary>
    private static List<string> StoryTexts() =>
    [
        .. File.ReadLines(Path.Combine(ContentFolder.Path, "texts/en.tsv")).Select(line => line.Split('\t')[0])
            .Where(key => key.StartsWith("tutor.text.", StringComparison.Ordinal)).Except(_wishes),
    ];

    private void Listen()
    {
        var heard = Hear(_town.Shown<SpeechPopup>()).Concat(Hear(_town.Shown<MultiDialoguePopup>())).ToHashSet();
        foreach (var text in heard.Except(_lastHeard)) Said.Add((text, StoryState.CatOnCard));
        _lastHeard = heard;
    }

    private static IEnumerable<string> Hear(Popup? popup) =>
        popup?.Object.AllInChildren<LText>().Select(label => label.TextId).OfType<string>() ?? [];
}
