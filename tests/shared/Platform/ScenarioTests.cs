/*
 * Checks scenario steps, the ways to combine them and the contexts they run in, without real time
 * or a running game. Continuations wait until the test runs a frame of MainThread, and delays wait
 * until it advances the fake clock, so a test decides what happens before what. Steps write words
 * to a shared log whose order is then compared. The test class also serves as the scenario's
 * trace, keeping the marks of persistent steps in a set.
 */
using System.Runtime.CompilerServices;
using Microsoft.Extensions.Time.Testing;
using Shared.Platform.Scenarios;

namespace SharedTests.Platform;

public sealed class ScenarioTests : IDisposable, IScenarioTrace
{
    /// <summary>
    /// Initializers run in order, so the main thread's synchronization context is in place before
    /// the scenario context is created. Dispose puts the earlier one back.
    /// </summary>
    private readonly MainThread _main = new();
    private readonly FakeTimeProvider _time = new();
    private readonly HashSet<string> _marks = [];
    private readonly List<string> _log = [];
    private readonly IScenarioContext _context;

    public ScenarioTests() => _context = new ScenarioContextRoot(this, _time);
    public void Dispose() => _main.Dispose();

    public bool IsMarked(string mark) => _marks.Contains(mark);
    /// <summary>
    /// Returns 1 for a new mark and 0 for one that was already set.
    /// </summary>
    public int Mark(string mark) => _marks.Add(mark) ? 1 : 0;

    private static CancellationToken TestStop => TestContext.Current.CancellationToken;

    /// <summary>
    /// Returning null instead of a task means that the step is done at once. The word is logged
    /// when the step is invoked, not when it is built.
    /// </summary>
    private IScenarioStep Say(string word) => Scenario.Step(_ => { _log.Add(word); return null; });
    private static IScenarioStep Fail() => Scenario.Step(_ => throw new InvalidOperationException("hiss"));

    /// <summary>A step that notes when it starts and when it is stopped.</summary>
    private IScenarioStep Watch(string name) => Scenario.Step(context =>
    {
        _log.Add($"{name} starts");
        context.StopToken.Register(() => _log.Add($"{name} stops"));
        // The step never ends by itself, so whatever ends it must come from outside.
        return Scenario.Never;
    });

    private void Pass(double seconds)
    {
        // Frames run first so that steps already due can start their delays; a delay started after
        // the clock has moved would end too late. The frames afterwards run what the clock has
        // released.
        Settle();
        _time.Advance(TimeSpan.FromSeconds(seconds));
        Settle();
    }

    /// <summary>A scenario runs on the main thread only, so everything happens within a few frames.</summary>
    private void Settle()
    {
        // Several frames are needed because one continuation may post the next.
        for (var frame = 0; frame < 6; frame++) _main.Frame();
    }

    private void After(Func<bool> isSo)
    {
        Settle();
        Assert.True(isSo());
    }

    /// <summary>
    /// No frame is run here, so waits are completed by the very calls that set or clear the slot.
    /// </summary>
    [Fact]
    public void A_slot_keeps_its_first_value_until_it_is_cleared()
    {
        var storage = _context.Storage;
        var present = storage.WaitForPresent("cat", TestStop);
        Assert.True(storage.WaitForAbsent("cat", TestStop).IsCompleted);
        // SetValue returns null when it stored the value, and otherwise the value that already
        // holds the slot. "Molly" is therefore not stored.
        Assert.Null(storage.SetValue("cat", "Lucky"));
        Assert.Equal("Lucky", storage.SetValue("cat", "Molly"));
        Assert.Equal("Lucky", _context.GetValue<string>("cat"));
        Assert.Equal("Context slot cat doesn't contain System.Int32 to get",
            Assert.Throws<InvalidOperationException>(() => _context.GetValue<int>("cat")).Message);
        var absent = storage.WaitForAbsent("cat", TestStop);
        Assert.Equal((true, false), (present.IsCompleted, absent.IsCompleted));
        Assert.Equal("Lucky", _context.ClearValueOrDefault<string>("cat"));
        Assert.Equal((true, false), (absent.IsCompleted, storage.WaitForPresent("cat", TestStop).IsCompleted));
        Assert.Null(storage.ClearValue("cat"));
        // Clearing an empty slot by the typed ClearValue throws, while the storage's own
        // ClearValue just returns null.
        Assert.Equal("Context slot cat doesn't contain System.String to remove",
            Assert.Throws<InvalidOperationException>(() => _context.ClearValue<string>("cat")).Message);
    }

    [Fact]
    public void A_stop_reaches_every_context_below_and_leaves_the_storage_inert()
    {
        var child = _context.CreateChild();
        var grandchild = child.CreateChild();
        var sibling = _context.CreateChild();
        child.Stop();
        // A stop goes down to the grandchild but neither up to the parent nor across to the
        // sibling.
        Assert.Equal((false, true, false), (_context.IsStopping, grandchild.Stopping.IsCompleted, sibling.IsStopping));
        _context.Storage.SetValue("cat", "Lucky");
        _context.Stop();
        // A child created after the stop is born stopped.
        Assert.True(sibling.Stopping.IsCompleted && _context.CreateChild().Stopping.IsCompleted);
        // The stop drops the values set before it. Later calls do nothing, and even a wait for an
        // empty slot, which would otherwise be over at once, stays open.
        Assert.Null(sibling.Storage.GetValue("cat"));
        Assert.Null(sibling.Storage.SetValue("dog", "Rex"));
        Assert.False(sibling.Storage.WaitForAbsent("dog", TestStop).IsCompleted);
    }

    [Fact]
    public void A_step_that_fails_to_clean_up_stops_all_the_same()
    {
        var child = _context.CreateChild();
        // Exceptions from callbacks of a cancelled token surface in the call that cancels it. Here
        // they must neither escape from Stop nor keep either context from finishing its stop.
        child.StopToken.Register(() => throw new InvalidOperationException("The wool is all over the place."));
        _context.Stop();
        Assert.True(child.Stopping.IsCompleted && _context.Stopping.IsCompleted);
    }

    [Fact]
    public void A_sequence_ends_between_its_steps_when_it_is_stopped()
    {
        // The null among the steps is skipped.
        var story = Scenario.New().Then(Scenario.Delay(1), Say("one"), null, Scenario.Delay(1), Say("two")).Invoke(_context);
        Pass(1);
        Assert.Equal(["one"], _log);
        _context.Stop();
        // No frame has run since the stop, so the sequence can't have ended yet. It later ends as
        // completed rather than cancelled, without saying "two".
        Assert.False(story.IsCompleted);
        Pass(1);
        Assert.Equal(["one"], _log);
        Assert.True(story.IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData(0.0015, 2), InlineData(0.0014, 1)]
    public void A_delay_lasts_whole_milliseconds(double seconds, int milliseconds)
    {
        var delay = Scenario.Delay(seconds).Invoke(_context);
        // Seconds are rounded to milliseconds, not cut: 0.0015 becomes 2 ms or 20,000 ticks, so
        // 19,999 ticks leave the delay running and one more ends it.
        _time.Advance(TimeSpan.FromTicks(milliseconds * TimeSpan.TicksPerMillisecond - 1));
        Assert.False(delay.IsCompleted);
        _time.Advance(TimeSpan.FromTicks(1));
        Assert.True(delay.IsCompleted);
    }

    [Fact]
    public void A_race_ends_with_its_first_and_stops_the_others()
    {
        // The first to end wins even by failing, and its exception doesn't reach the race. The
        // other step is started all the same and then stopped.
        var race = Fail().Or(Watch("other")).Invoke(_context);
        After(() => race.IsCompleted);
        Assert.True(race.IsCompletedSuccessfully);
        Assert.Equal(["other starts", "other stops"], _log);
        // A race without steps has nobody to win it, so it doesn't end.
        Assert.False(Scenario.Race().Invoke(_context).IsCompleted);
    }

    [Fact]
    public void A_failure_of_one_waits_for_all_that_run_beside_it()
    {
        var both = Fail().And(Scenario.Delay(1)).Invoke(_context);
        // The failure is already there but is held back until the delay is over, so nothing is
        // left running when the error is reported.
        Assert.False(both.IsCompleted);
        Pass(1);
        Assert.True(both.IsFaulted);
    }

    [Fact]
    public void A_step_bound_to_a_slot_lives_as_long_as_the_value()
    {
        // Invoking only starts the wait for the slot. The step itself starts with the value, and
        // clearing the slot stops it and ends the whole.
        var use = Watch("use").WithSlot("popup").Invoke(_context);
        Settle();
        Assert.Empty(_log);
        _context.Storage.SetValue("popup", this);
        After(() => _log.Count == 1);
        _context.Storage.ClearValue("popup");
        After(() => use.IsCompleted);
        Assert.Equal(["use starts", "use stops"], _log);
    }

    [Fact]
    public void A_persistent_step_is_marked_only_when_it_got_to_its_end()
    {
        // A failed step and one stopped during its delay both leave the mark unset, so the
        // greeting may still be said later.
        _ = Fail().Persist("greeting").Invoke(_context);
        var child = _context.CreateChild();
        _ = Scenario.Delay(1).Persist("greeting").Invoke(child);
        child.Stop();
        Pass(1);
        Assert.Empty(_marks);
        _ = Say("hello").Persist("greeting").Invoke(_context);
        // The mark set by the first greeting makes this one skip its step.
        _ = Say("hello again").Persist("greeting").Invoke(_context);
        Assert.Equal(["hello"], _log);
    }

    [Fact]
    public void Isolated_steps_take_turns_even_after_a_failure()
    {
        var scope = Scenario.Scope();
        // The three are invoked together, but only the first gets the scope; the others wait in
        // the order of their calls. The failure must still pass the turn on, or the second would
        // wait forever.
        var first = Scenario.Delay(1).Then(Fail()).Isolate(scope).Invoke(_context);
        var second = Say("second").Then(Scenario.Delay(1)).Isolate(scope).Invoke(_context);
        var third = Say("third").Isolate(scope).Invoke(_context);
        Assert.True(scope.IsIsolated(_context));
        Assert.Empty(_log);
        Pass(1);
        Assert.True(first.IsFaulted);
        // The second has spoken and holds the scope for its delay, so the third is still silent.
        Assert.Single(_log);
        Pass(1);
        After(() => second.IsCompleted && third.IsCompleted);
        Assert.Equal(["second", "third"], _log);
        Assert.False(scope.IsIsolated(_context));
    }

    [Fact]
    public void A_cycle_starts_over_when_its_conditions_return()
    {
        // The body lasts until "finish" appears, as Watch has no end of its own. Losing the town
        // stops the body but not the cycle, which waits for the town again; the cycle ends only
        // when its step comes to its end.
        var cycle = Scenario.Present("finish").And(Watch("body").OrPresent("finish")).Cycle()
            .ActivateOn(Scenario.Present("town")).DeactivateOn(Scenario.Absent("town")).Invoke(_context);
        _context.Storage.SetValue("town", this);
        After(() => _log.Count == 1);
        _context.Storage.ClearValue("town");
        After(() => _log.Count == 2);
        _context.Storage.SetValue("town", this);
        After(() => _log.Count == 3);
        Assert.False(cycle.IsCompleted);
        _context.Storage.SetValue("finish", this);
        After(() => cycle.IsCompleted);
        Assert.Equal(["body starts", "body stops", "body starts", "body stops"], _log);
    }

    [Fact]
    public void Until_repeats_a_step_at_most_once_a_frame()
    {
        var count = 0;
        // The step is done at once, so only the pause between repeats keeps this from spinning
        // forever within a single call.
        var story = Scenario.Step(_ => { count++; return null; }).Until(Scenario.Present("end")).Invoke(_context);
        for (var frame = 0; frame < 5; frame++)
        {
            // Invoking may already count one, and each frame may add one more.
            Assert.InRange(count, 0, frame + 1);
            _main.Frame();
        }
        After(() => count > 5);
        _context.Storage.SetValue("end", this);
        After(() => story.IsCompleted);
    }

    [Fact]
    public void A_loop_runs_the_first_handler_of_the_case()
    {
        // Null and "Rex" have no case and log nothing, and both visits of "Lucky" reach the first
        // handler, so "woof" is not heard.
        var names = new Queue<string?>(["Lucky", null, "Rex", "Lucky"]);
        var loop = Scenario.Loop(Scenario.Delay(1), _ => names.Dequeue(), Scenario.New())
            .AddCase("Lucky", Say("meow")).AddCase("Lucky", Say("woof")).Invoke(_context);
        for (var i = 0; i < 5; i++) Pass(1);
        Assert.Equal(["meow", "meow"], _log);
        Assert.True(loop.IsFaulted);            // The queue of names was empty.
    }

    [Fact]
    public void Waiters_continue_in_the_next_frame_in_order_and_the_loser_of_a_race_stops()
    {
        for (var run = 0; run < 200; run++)
        {
            _log.Clear();
            // Both sides of the race wait for the same slot and are released together. The first
            // side must win and stop the other before it can say "loser".
            _ = Scenario.Present("cat").Or(Scenario.Present("cat").Then(Say("loser"))).Then(Say("first")).Invoke(_context);
            _ = Scenario.Present("cat").And(Scenario.New()).Then(Say("second")).Invoke(_context);
            _context.Storage.SetValue("cat", this);
            // A single frame must be enough for both stories, and they speak in the order in which
            // they were invoked.
            _main.Frame();
            Assert.Equal(["first", "second"], _log);
            // Empties the slot so that the next run has to wait again.
            _context.Storage.ClearValue("cat");
        }
    }

    [Fact]
    public void A_stopped_waiter_leaves_nothing_on_its_slot()
    {
        var waiter = WaitAndStop();
        // Lets the stopped waiter's continuations run, since a posted one could still hold the
        // task.
        Settle();
        GC.Collect();
        Assert.False(waiter.IsAlive);

        // Kept out of line so that no local variable of the calling test holds the task during the
        // collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference WaitAndStop()
        {
            var child = _context.CreateChild();
            var task = Scenario.Present("never").Invoke(child);
            child.Stop();
            return new(task);
        }
    }

    [Fact]
    public void A_sequence_takes_each_step_when_its_turn_comes()
    {
        var word = "early";
        // The steps come from a lazy query that reads the word as each is taken. Taking them all
        // at the start would log "early" twice.
        _ = Scenario.Sequence(Enumerable.Range(0, 2).Select(_ => Say(word).Then(Scenario.Delay(1)))).Invoke(_context);
        word = "late";
        Pass(1);
        Assert.Equal(["early", "late"], _log);
    }

    [Fact]
    public void A_scope_is_never_free_between_two_steps_and_a_stopped_waiter_leaves_the_line()
    {
        var scope = Scenario.Scope();
        var impatient = _context.CreateChild();
        // The line is a delay, the impatient step and the patient one. The impatient leaves while
        // waiting, so the scope must go from the delay straight to the patient.
        _ = Scenario.Delay(1).Isolate(scope).Invoke(_context);
        var left = Say("impatient").Isolate(scope).Invoke(impatient);
        _ = Watch("patient").Isolate(scope).Invoke(_context);
        impatient.Stop();
        _time.Advance(TimeSpan.FromSeconds(1));
        // The check comes before each frame, so a gap of even one frame between two holders would
        // show.
        for (var frame = 0; frame < 3; frame++, _main.Frame()) Assert.True(scope.IsIsolated(_context));
        Assert.True(left.IsCompletedSuccessfully);
        Assert.Equal(["patient starts"], _log);
    }

    [Fact]
    public void A_value_that_came_and_went_starts_nothing()
    {
        var use = Watch("use").WithSlot("popup").Invoke(_context);
        // Both calls happen before any frame, so the waiter wakes to an empty slot. It then ends
        // without starting its step.
        _context.Storage.SetValue("popup", this);
        _context.Storage.ClearValue("popup");
        After(() => use.IsCompleted);
        Assert.Empty(_log);
    }

    [Fact]
    public void A_cycle_whose_step_ends_as_it_is_deactivated_goes_on()
    {
        var body = new TaskCompletionSource();
        _context.Storage.SetValue("town", this);
        var cycle = Scenario.Step(_ => body.Task).Cycle()
            .ActivateOn(Scenario.Present("town")).DeactivateOn(Scenario.Absent("town")).Invoke(_context);
        // The town's loss and the step's end are both known before the next frame. The
        // deactivation must count, so the cycle waits for the town again instead of ending.
        _context.Storage.ClearValue("town");
        body.SetResult();
        After(() => !cycle.IsCompleted);
    }

    private sealed class Taskless : IScenarioStep
    {
        /// <summary>
        /// Breaks the promise of a non-null task on purpose, to see how the combinations treat it.
        /// </summary>
        public Task Invoke(IScenarioContext context) => null!;
    }

    [Fact]
    public void A_step_without_a_task_is_left_out()
    {
        // Neither may fail on the missing task, and the race must not take it for a winner, so
        // both last as long as the delay.
        var (both, race) = (new Taskless().And(Scenario.Delay(1)).Invoke(_context), new Taskless().Or(Scenario.Delay(1)).Invoke(_context));
        After(() => !both.IsCompleted && !race.IsCompleted);
        Pass(1);
        Assert.True(both.IsCompletedSuccessfully && race.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_loop_makes_one_pass_a_frame()
    {
        var passes = 0;
        // No step here takes any time, so only the loop's own pause limits it: one pass on
        // invoking and one in the frame. The exception at the hundredth pass ends a loop that
        // doesn't pause, which would otherwise hang the test.
        _ = Scenario.Loop(Scenario.New(), _ => ++passes < 100 ? 0 : throw new InvalidOperationException(), Scenario.New()).Invoke(_context);
        _main.Frame();
        Assert.Equal(2, passes);
    }

    private sealed class Lullaby(List<string> log) : StoppableStep
    {
        protected override Task Invoke(IScenarioContext context, CancellationToken token)
        {
            // Registered before the song is logged, so a token cancelled from the start would put
            // "quiet" first.
            token.Register(() => log.Add("quiet"));
            log.Add("song");
            return Task.Delay(Timeout.Infinite, token);
        }
    }

    [Fact]
    public void A_stoppable_step_undoes_only_what_it_has_begun()
    {
        IScenarioStep lullaby = new Lullaby(_log);
        var song = lullaby.Invoke(_context);
        _context.Stop();
        // Invoked after the stop, the step still gets to begin before its token is cancelled. That
        // is why "song" comes before "quiet" the second time as well.
        var late = lullaby.Invoke(_context);
        After(() => song.IsCanceled && late.IsCanceled);
        Assert.Equal(["song", "quiet", "song", "quiet"], _log);
    }

    /// <summary>Holds something until it is stopped.</summary>
    private sealed class Grip(List<string> log) : StoppableStep
    {
        protected override Task Invoke(IScenarioContext context, CancellationToken token)
        {
            token.Register(() => log.Add("let go"));
            // This task ends with the stop itself, so the step can look finished before its token
            // is cancelled.
            return context.Stopping;
        }
    }

    [Fact]
    public void A_step_that_lasts_until_the_stop_cleans_up_even_if_another_ends_first()
    {
        var other = Scenario.Step(context =>
        {
            var end = new TaskCompletionSource();
            // Ends the rival step from within the stop, so the race may be decided before the Grip
            // has cleaned up. It must still let go, and only once.
            context.StopToken.Register(end.SetResult);
            return end.Task;
        });
        var race = new Grip(_log).Or(other).Invoke(_context);
        _context.Stop();
        After(() => race.IsCompleted);
        Assert.Equal(["let go"], _log);
    }

    private event Action? Purred;
    private sealed class PurrTrigger(ScenarioTests cat) : AbstractEventTrigger
    {
        protected override Event GetEvent(IScenarioContext context) => new(h => cat.Purred += h, h => cat.Purred -= h);
        /// <summary>
        /// Tells whether the awaited thing has already happened, here whether anything was logged.
        /// </summary>
        protected override bool CheckEvent(IScenarioContext context) => cat._log.Count > 0;
    }

    [Fact]
    public void An_event_ends_its_step_once_and_never_inside_the_event()
    {
        var trigger = new PurrTrigger(this).Then(Say("heard")).Invoke(_context);
        // Invoking the trigger has already subscribed it, or this call would fail on null.
        Purred!();
        // The handler is gone as soon as the event has been raised, so a second event can't end
        // the step again. The following step waits for a frame instead of running inside the
        // caller's event.
        Assert.Null(Purred);
        Assert.Empty(_log);
        After(() => trigger.IsCompleted);
        Assert.Equal(["heard"], _log);
        // The log now holds "heard", so the check succeeds and the step ends at once without an
        // event.
        Assert.True(new PurrTrigger(this).Invoke(_context).IsCompleted);
    }
}
