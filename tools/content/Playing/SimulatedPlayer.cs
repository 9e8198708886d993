using Moxa.Content.Playing.Habits;
using Shared.Models;

namespace Moxa.Content.Playing;

/// <summary>A simulated, ordinary player: plays now and then, does what there is to do, and never buys premium currency.</summary>
public sealed class SimulatedPlayer
{
    private static readonly TimeSpan _blink = TimeSpan.FromSeconds(10);

    private readonly Habit[] _habits;
    private DateTime _bedtime;

    /// <param name="character">The seed of the player's luck: each number is a slightly different player.</param>
    public SimulatedPlayer(PlayedTown town, int character)
    {
        Town = town;
        Luck = new Random(character);
        Diary = new Diary(town);
        // In this order: what waits to be picked up, then what makes the town bigger, then what is simply fun.
        _habits =
        [
            new OpensGifts(this), new FinishesBuildings(this), new CollectsProduce(this), new TellsChapters(this), new OpensPlaces(this),
            new CallsCats(this), new Builds(this), new Tidies(this), new Decorates(this), new FeedsCats(this),
            new VisitsTheFair(this), new PlaysDungeons(this), new PlaysWithCats(this), new PlaysHunts(this),
        ];
    }

    /// <summary>A new game, on a Monday evening.</summary>
    public static SimulatedPlayer Begin(IModelDatabase models, int character) =>
        new(new PlayedTown(models, new DateTime(2027, 1, 4, 20, 0, 0, DateTimeKind.Utc)), character);

    public PlayedTown Town { get; }
    public Random Luck { get; }
    public Diary Diary { get; }

    /// <summary>Plays until the time is up. With nothing to do, the player waits for a moment.</summary>
    public void Play(TimeSpan time)
    {
        _bedtime = Town.Time + time;
        while (Town.Time < _bedtime)
        {
            if (Array.Exists(_habits, habit => habit.Do())) continue;

            Diary.Idle(_blink);
            Town.Pass(_blink);
        }
    }

    /// <summary>Lets the time pass that an action takes. If the player has less time left, does nothing and returns false.</summary>
    public bool Spend(int seconds)
    {
        if (Town.Time.AddSeconds(seconds) > _bedtime) return false;
        Finish(seconds);
        return true;
    }

    /// <summary>
    /// Lets the time pass that an action takes, even if the player has less time left, because the action has already begun.
    /// </summary>
    public void Finish(int seconds)
    {
        Town.Pass(TimeSpan.FromSeconds(seconds));
        Diary.Busy();
    }
}
