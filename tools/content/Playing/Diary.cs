using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;

namespace Moxa.Content.Playing;

/// <summary>Writes down what was new each day, and how long there was nothing to do.</summary>
public sealed class Diary
{
    private readonly PlayedTown _town;
    private readonly HashSet<string> _seen = [];
    private TimeSpan _idle;

    public Diary(PlayedTown town)
    {
        _town = town;
        town.Hear<BuildingState.Finish>(done => News(done.Building.Item.Name));
        town.Hear<Cat.Summon>(called => News(called.Cat.Data.Name));
        town.Hear<Expansion.Unlock>(opened => News(opened.Expansion.Data.Name));
    }

    /// <summary>What happened for the first time, by day.</summary>
    public SortedDictionary<DateOnly, List<string>> Days { get; } = [];

    /// <summary>The longest time without anything to do.</summary>
    public TimeSpan LongestWait { get; private set; }

    public void Idle(TimeSpan time)
    {
        _idle += time;
        if (_idle > LongestWait) LongestWait = _idle;
    }

    public void Busy() => _idle = TimeSpan.Zero;

    private void News(string what)
    {
        if (!_seen.Add(what)) return;
        var day = DateOnly.FromDateTime(_town.Time);
        if (!Days.TryGetValue(day, out var news)) Days[day] = news = [];
        news.Add(what);
    }
}
