using System.Globalization;
using ClientTests;
using Game.App;

namespace PlaythroughTests;

/// <summary>
/// When the clicking player plays: the tutorial and a bit more on a Wednesday noon, then ten minutes in the morning and ten at night. With
/// MOXA_MONTH=FOLDER, a diary and the town of each morning are saved in that folder. MOXA_DAY=N continues from the town of day N.
/// </summary>
public sealed class Calendar
{
    /// <summary>On this day the game is only minimised until the evening, and sends its reminders.</summary>
    private const int MinimisedDay = 2;

    /// <summary>On this day the game is open at midnight, when the jobs and the offers change.</summary>
    private const int LateDay = 7;

    private static readonly TimeSpan _sitting = TimeSpan.FromMinutes(10);
    private static readonly string? _archive = Environment.GetEnvironmentVariable("MOXA_MONTH");
    private static readonly int _startDay = int.Parse(Environment.GetEnvironmentVariable("MOXA_DAY") ?? "1", CultureInfo.InvariantCulture);

    private readonly TestTown _town;
    private readonly ClickingPlayer _player;
    private readonly DateTime _firstDate;
    private int _nextDay = _startDay;

    public Calendar(TestTown town)
    {
        (_town, _player) = (town, new(town, Write));
        _firstDate = Now.Date;
    }

    /// <summary>The names of all usage events so far. Their file keeps only the latest.</summary>
    public HashSet<string> EventNames { get; } = [];
    public HashSet<string> IncomeSources { get; } = [];

    private DateTime Now => _town.World.Clock.GetUtcNow().UtcDateTime;

    public void PlayThrough(int lastDay)
    {
        for (; _nextDay <= lastDay; _nextDay++)
        {
            if (_nextDay == 1) PlayFirstDay();
            else PlayDay(_nextDay);
            EndDay();
            var area = _town.Area;
            Write($"Day {_nextDay}: level {area.CurrentLevelData.Level}, {area.Cats.Count} cats, {area.Buildings.Count} buildings, "
                + $"{area.TreasureHunting.GamesPlayed} hunts, {area.Quests.ActiveStoryGroup?.Data.Name}");
        }
    }

    private void PlayFirstDay()
    {
        _player.FollowTutorial();
        _player.Play(_sitting);
    }

    private void PlayDay(int day)
    {
        var morning = _firstDate.AddDays(day - 1).AddHours(8);
        _town.Restart(morning - Now, meanwhile: () =>
        {
            if (_archive is null) return;
            var kept = Path.Combine(_archive, $"{day}");
            if (day == _startDay) Copy(kept, _town.Folder);
            else Copy(_town.Folder, kept);
        });
        _player.Play(_sitting);
        var evening = day == LateDay ? morning.Date.AddDays(1) - _sitting / 2 : morning.AddHours(12);
        if (day == MinimisedDay) Minimise(evening - Now);
        else _town.Restart(evening - Now);
        _player.Play(_sitting);
    }

    /// <summary>Compares the town with the server's at the very end, because loading the server's town ends the game's session.</summary>
    private void EndDay()
    {
        var events = _town.Events();
        EventNames.UnionWith(events.Select(usage => usage.Name));
        IncomeSources.UnionWith(events.Where(usage => usage.Name == "income").Select(usage => usage["income_source"]));
        _town.Pass((float)AppConfig.SyncInterval.TotalSeconds);
        _town.Until(() => _town.Game.Context.GetPendingCommands() is []);
        _town.CheckBothSidesAgree();
    }

    private void Minimise(TimeSpan time)
    {
        _town.World.Pause(true);
        _town.Pass((float)time.TotalSeconds);
        _town.World.Pause(false);
    }

    private static void Write(string line)
    {
        if (_archive is not null) File.AppendAllLines(Path.Combine(_archive, "diary.txt"), [line]);
        TestContext.Current.TestOutputHelper?.WriteLine(line);
    }

    private static void Copy(string from, string to)
    {
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from)) File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        foreach (var folder in Directory.GetDirectories(from)) Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
    }
}
