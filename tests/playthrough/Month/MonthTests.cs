using ClientTests;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;

namespace PlaythroughTests;

/// <summary>The game from the consent on, by clicks alone. No error is logged, and each night the server has the same town.</summary>
public sealed class MonthTests : IDisposable
{
    /// <summary>
    /// All usage events except three: "error"; "cat_skill_up", which no screen causes; and "notification_accept", for which a reminder
    /// would have to come while the window is in front.
    /// </summary>
    private static readonly HashSet<string> _eventsOfPlay =
    [
        "application_start", "application_pause", "session_start", "session_end", "screen_open", "element_interaction",
        "tutorial_step_complete", "income", "expense", "iap", "offer_start", "notification_send", "player_level_up",
        "quest_activated", "quest_completed", "quest_claim_reward", "cat_summon", "cat_level_up", "collection_complete",
        "building_start", "building_complete", "building_created", "building_upgrade_start", "building_upgraded",
        "minigame_activated", "minigame_complete", "treasure_hunting_start", "treasure_hunting_finish",
        "dungeon_started", "dungeon_map_finished", "dungeon_finished",
    ];

    private readonly TestTown _town = new(story: true, hasStore: true);

    private List<Quest> Chapters =>
        [.. _town.Area.Quests.Where(quest => quest.IsQuestGroup && quest.Data.Name.StartsWith("Chapter", StringComparison.Ordinal))];

    public void Dispose() => _town.Dispose();

    /// <summary>Runs in a culture whose numbers have another minus sign and decimal separator.</summary>
    [CulturedFact(["sv-SE"])]
    public void The_first_days()
    {
        var calendar = new Calendar(_town);

        calendar.PlayThrough(lastDay: 1);
        AssertEventsTellTheFirstQuarterOfAnHour(_town.Events());
        calendar.PlayThrough(lastDay: 3);

        Assert.InRange(Chapters.Count(chapter => chapter.IsCollected), 4, int.MaxValue);
    }

    [Fact(Explicit = true)]
    public void The_whole_month()
    {
        var calendar = new Calendar(_town);

        calendar.PlayThrough(lastDay: 30);

        Assert.All(Chapters, chapter => Assert.True(chapter.IsCollected, $"{chapter.Data.Name} isn't told."));
        Assert.False(_town.View.HasDarkness);
        Assert.Contains(nameof(ItemSourceType.ThEvent), calendar.IncomeSources);
        Assert.Equal(_eventsOfPlay.Order(), calendar.EventNames.Order());
    }

    private static void AssertEventsTellTheFirstQuarterOfAnHour(List<UsageEvent> events)
    {
        var names = events.ConvertAll(usage => usage.Name);
        Assert.Equal(["application_start", "session_start"], names[..2]);
        string[] firstTimes =
        [
            "building_start", "building_complete", "building_created", "cat_summon",
            "treasure_hunting_start", "treasure_hunting_finish", "building_upgrade_start", "building_upgraded", "quest_claim_reward",
        ];
        Assert.Equal(firstTimes, names.Distinct().Where(firstTimes.Contains));

        // Every hunt ends before the next begins, and a quest goes through each stage once, the claim last.
        var hunts = names.Where(name => name.StartsWith("treasure_hunting", StringComparison.Ordinal));
        Assert.All(hunts.Chunk(2), hunt => Assert.Equal(["treasure_hunting_start", "treasure_hunting_finish"], hunt));
        var quests = events.Where(usage => usage.Name.StartsWith("quest_", StringComparison.Ordinal))
            .ToLookup(usage => usage["quest_id"], usage => usage.Name);
        Assert.All(quests, stages => Assert.Distinct(stages));
        Assert.All(quests, stages => Assert.DoesNotContain("quest_claim_reward", stages.SkipLast(1)));
        // This quest is fulfilled before it begins.
        Assert.Equal(["quest_completed", "quest_activated", "quest_claim_reward"], quests["Chapter2Task1"]);
    }
}
