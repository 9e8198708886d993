/*
 * Checks how a town's clock moves: where it stops on its way, how far it may go at once, and what
 * time a timer sees when it completes.
 */
using Shared.GameArea;

namespace SharedTests.GameArea;

public class ClockTests
{
    private static readonly TimeSpan _hour = TimeSpan.FromHours(1);

    [Fact]
    public void The_creation_time_of_a_town_seeds_its_random_numbers()
    {
        var luck = new TestTown().Area.Random;
        // The same start time must always give this state and sequence.
        Assert.Equal(1994337421632461595u, luck.State);
        Assert.Equal([1857365739, 543617937, 1834234088], [luck.Next(), luck.Next(), luck.Next()]);
    }

    [Fact]
    public void Time_stops_where_timers_end_and_at_midnight()
    {
        var town = new TestTown(TestTown.Start.AddHours(23));
        new GameAreaTimer(town.Area).Activate(_hour / 2);
        List<long> updates = [];
        var days = 0;
        town.Area.LogicUpdated += () => updates.Add(town.Time.Ticks);
        town.Area.DayChanged += () => days++;

        town.Pass(2 * _hour);

        // The stops come 30 minutes (the timer), 60 minutes (midnight) and 2 hours after the
        // beginning, and the last moment is reported twice.
        Assert.Equal([638397486000000000, 638397504000000000, 638397540000000000, 638397540000000000], updates);
        Assert.Equal(1, days);
    }

    [Fact]
    public void Ten_years_can_pass_at_once_and_no_more()
    {
        var town = new TestTown();
        var days = 0;
        town.Area.DayChanged += () => days++;
        town.Pass(TimeSpan.FromDays(3650));
        Assert.Equal(3650, days);

        var failure = Assert.Throws<InvalidOperationException>(() => town.Pass(TimeSpan.FromDays(3650) + TimeSpan.FromTicks(1)));
        Assert.Equal("Wrong time.", failure.Message);
        // A single tick too much is refused before the clock moves.
        Assert.Equal(TestTown.Start.AddDays(3650), town.Time);
    }

    [Fact]
    public void An_overdue_timer_completes_at_its_own_moment()
    {
        var town = new TestTown(TestTown.Start.AddHours(1));
        var completed = default(DateTime);
        var timer = new GameAreaTimer(town.Area);
        timer.Completed += () => completed = town.Time;
        timer.Activate(_hour);
        // Setting the time directly skips the timer, which was due one hour earlier. Pass then
        // completes it with the clock at its due time, and goes on to hour 4.
        town.Area.CurrentTime += 2 * _hour;

        town.Pass(_hour);

        Assert.Equal(TestTown.Start.AddHours(2), completed);
        Assert.Equal(TestTown.Start.AddHours(4), town.Time);
    }
}
