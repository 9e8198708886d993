using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.GameEvents.ThEvent;
using Shared.TreasureHunting;

namespace Moxa.Content.Playing;

/// <summary>Writes down what was new each day, and how long there was nothing to do.</summary>
public sealed class Diary
{
    private readonly PlayedTown _town;
    private readonly HashSet<string> _seen = [];
    private TimeSpan _idle;
    private TimeSpan _longestPause;
    private DateTime _lastTask;

    public Diary(PlayedTown town)
    {
        (_town, _lastTask) = (town, town.Time);
        town.Hear<BuildingState.Finish>(done => News(Name(done.Building)));
        town.Hear<ThDungeonManager.StartGame>(_ => News("Understage"));
        town.Hear<ThEventManager.Collect>(_ => News("StarFair"));
        town.Hear<Cat.Summon>(called => News(called.Cat.Data.Name));
        town.Hear<Quest.Collect>(done => { if (done.Quest is { IsQuestGroup: true, IsDailyQuest: false }) News(done.Quest.Data.Name); });
        town.Hear<Quest.Collect>(done =>
        {
            if (!done.Quest.IsDailyQuest) (_longestPause, _lastTask) = (LongestPause, town.Time);
        });
        town.Hear<Collection.Collect>(full => News(full.Collection.Data.Name));
        town.Hear<Expansion.Unlock>(opened => News(opened.Expansion.Data.Name));
    }

    /// <summary>What happened for the first time, by day.</summary>
    public SortedDictionary<DateOnly, List<string>> Days { get; } = [];

    /// <summary>The longest time without anything to do.</summary>
    public TimeSpan LongestWait { get; private set; }

    /// <summary>The longest time between two finished quests of the story, or of the generated quests that follow the story.</summary>
    public TimeSpan LongestPause => _town.Time - _lastTask is var pause && pause > _longestPause ? pause : _longestPause;

    public void Idle(TimeSpan time)
    {
        _idle += time;
        if (_idle > LongestWait) LongestWait = _idle;
    }

    public void Busy() => _idle = TimeSpan.Zero;

    /// <summary>Each level of the town hall counts as new, because it unlocks other buildings.</summary>
    private static string Name(Building building) =>
        building.Item.ItemCategory == ItemCategory.TownHall ? $"{building.Item.Name}{building.State.Level}" : building.Item.Name;

    private void News(string what)
    {
        if (!_seen.Add(what)) return;
        var day = DateOnly.FromDateTime(_town.Time);
        if (!Days.TryGetValue(day, out var news)) Days[day] = news = [];
        news.Add(what);
    }
}
