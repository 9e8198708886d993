using Moxa.Content.Playing.Habits;

namespace Moxa.Content.Playing;

/// <summary>A player as there are many: looks in now and then, does what there is to do, and never buys a glint.</summary>
public sealed class Keeper
{
    private static readonly TimeSpan Blink = TimeSpan.FromSeconds(10);

    private readonly Habit[] _habits;
    private DateTime _bedtime;

    /// <param name="character">Players differ a little: each number is another one.</param>
    public Keeper(PlayedTown town, int character)
    {
        Town = town;
        Luck = new Random(character);
        Diary = new Diary(town);
        // What waits to be picked up comes first, then what makes the town bigger, then what is simply fun.
        _habits =
        [
            new OpensGifts(this), new FinishesBuildings(this), new CollectsProduce(this), new OpensPlaces(this),
            new CallsCats(this), new Builds(this), new FeedsCats(this), new PlaysWithCats(this),
        ];
    }

    public PlayedTown Town { get; }
    public Random Luck { get; }
    public Diary Diary { get; }

    /// <summary>Plays until the time is up. Whoever finds nothing to do waits for the next builder.</summary>
    public void Play(TimeSpan time)
    {
        _bedtime = Town.Time + time;
        while (Town.Time < _bedtime)
        {
            var isBusy = false;
            foreach (var habit in _habits) isBusy |= habit.Do();
            if (isBusy) continue;

            var next = Town.Area.Buildings.Where(building => building.State is { IsUnderConstruction: true, IsConstructionCompleted: false })
                .Select(building => building.State.Timer.RemainingTime).Append(_bedtime - Town.Time).Min();
            Diary.Idle(next = next > Blink ? next : Blink);
            Town.Pass(next);
        }
        Diary.Idle(TimeSpan.Zero);
    }

    /// <summary>Takes the time that something costs; false when it is too late to begin.</summary>
    public bool Spend(int seconds)
    {
        if (Town.Time.AddSeconds(seconds) > _bedtime) return false;
        Town.Pass(TimeSpan.FromSeconds(seconds));
        Diary.Busy();
        return true;
    }
}
