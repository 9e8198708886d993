/*
 * Checks timers that follow the game area's clock and not real time: pausing, completing,
 * repeating, and paying to skip. A test either lets time pass through a command or sets the clock
 * and updates the area itself. xUnit creates the class anew for each case, so every case has its
 * own town.
 */
using Shared.GameArea;
using Shared.GameArea.Buildings;
using SharedTests.Design;

namespace SharedTests.GameArea;

public class TimerTests
{
    private static readonly TimeSpan _minute = TimeSpan.FromMinutes(1);
    private readonly TestTown _town = new(TestTown.Start.AddHours(12));

    [Fact]
    public void A_pause_does_not_count()
    {
        var timer = new GameAreaTimer(_town.Area);
        timer.Activate(10 * _minute);
        _town.Pass(4 * _minute);
        Assert.Equal(0.4f, timer.Progress);

        timer.Pause();
        _town.Pass(56 * _minute);
        Assert.Equal(6 * _minute, timer.RemainingTime);
        timer.Resume();
        // Paused at 12:04 with 6 minutes left and resumed at 13:00, the timer ends at 13:06.
        Assert.Equal(TestTown.Start.AddHours(13).AddMinutes(6), timer.GetCompletionTime());

        _town.Pass(6 * _minute);
        Assert.True(timer.IsCompleted);
        Assert.Equal((TimeSpan.Zero, 1f), (timer.RemainingTime, timer.Progress));
    }

    [Fact]
    public void Timers_that_are_due_together_complete_in_the_order_of_their_ids()
    {
        List<string> order = [];
        GameAreaTimer Start(string name, TimeSpan duration)
        {
            var timer = new GameAreaTimer(_town.Area);
            timer.Completed += () => order.Add(name);
            timer.Activate(duration);
            return timer;
        }

        Start("first", 5 * _minute);
        Start("second", 3 * _minute);
        Start("stopped", 2 * _minute).Stop();
        // One tick past the moment of the update, so it must not complete yet.
        Start("later", 5 * _minute + TimeSpan.FromTicks(1));
        // The clock jumps once, so that both timers fall due in the same update. "first" then
        // completes before "second", although it was due two minutes later.
        _town.Area.CurrentTime += 5 * _minute;
        _town.Area.UpdateState();

        Assert.Equal(["first", "second"], order);
    }

    [Fact]
    public void A_timer_that_was_started_over_completes_once()
    {
        var completed = 0;
        var timer = new GameAreaTimer(_town.Area);
        timer.Completed += () => completed++;
        timer.Activate(5 * _minute);
        // The second activation replaces the first. If both stayed registered, the handler would
        // run twice.
        timer.Activate(5 * _minute);
        _town.Pass(60 * _minute);
        Assert.Equal(1, completed);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(3.5, 4)]        // The timer completes late. Missed runs are skipped, and the next one is on time.
    public void A_repeating_timer_keeps_its_times_when_it_completes_late(double completed, int next)
    {
        var noon = _town.Time;
        var timer = new GameAreaTimer(_town.Area);
        timer.Activate(60 * _minute);
        timer.With(new { repeating = true });
        _town.Area.CurrentTime = noon.AddHours(completed);
        _town.Area.UpdateState();
        // The new start is the first full hour that isn't before the clock. At 13:00 that is 13:00
        // itself; at 15:30 it is 16:00, with completion at 17:00.
        Assert.Equal((true, noon.AddHours(next), noon.AddHours(next + 1)), (timer.IsRunning, timer.StartTime, timer.GetCompletionTime()));
    }

    /// <summary>
    /// An hour costs 10, rounded to whole premium: 181 seconds make 0.503 and 180 exactly 0.5, both
    /// 1, while 179 make 0.497 and are free.
    /// </summary>
    [Theory]
    [InlineData(90 * 60, 15, "ui.subst.simple")]
    [InlineData(181, 1, "ui.subst.simple")]
    [InlineData(180, 1, "ui.subst.simple")]
    [InlineData(179, 0, "ui.word.free")]
    public void The_price_of_skipping_a_timer_depends_on_the_remaining_hours(int seconds, int price, string text)
    {
        var timer = new GameAreaTimer(_town.Area);
        timer.Activate(seconds);
        var (cost, words) = new TimerSpeedUp(timer).GetCostWithText();
        Assert.Equal((_town.Design.Amount($"Premium:{price}"), text), (cost, words.TextID));
    }

    [Fact]
    public void A_skipped_timer_is_paid_and_completes_at_once()
    {
        var hall = _town.Area.Buildings.TownHall!;
        _town.Run(new BuildingState.Upgrade(hall));
        _town.Run(new GameAreaTimer.Skip(new(hall.State.Timer)));
        // The hall's upgrade takes an hour and costs 10 of the 100 premium to skip. The timer
        // completes without the clock moving.
        Assert.Equal((true, 90), (hall.State.Timer.IsCompleted, _town.Area.CurrentPremium.Amount));

        var longer = new GameAreaTimer(_town.Area);
        longer.Activate(600 * _minute);      // Skipping ten hours costs 100, more than the player has left.
        Assert.False(new GameAreaTimer.Skip(new(longer)).Check(_town.Context));
        Assert.True(longer.IsRunning);
    }
}
