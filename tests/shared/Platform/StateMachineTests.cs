/*
 * Checks how a StateMachine leaves one state and enters the next, including states that are slow,
 * stubborn or failing. Turn asks for a new state, and the work it causes runs on a MainThread that
 * the test pumps with Until and Settle, while a fake clock moves only when told to. States and the
 * failure listener write to the same _log, so a test can compare the exact order of entries, exits
 * and errors.
 */
using Microsoft.Extensions.Time.Testing;
using Shared.Platform.Execution;
using Shared.Platform.Messages;

namespace SharedTests.Platform;

public sealed class StateMachineTests : IDisposable, ITypedMessageListener<Exception>
{
    private readonly MainThread _main = new();
    private readonly FakeTimeProvider _time = new();
    private readonly List<string> _log = [];
    /// <summary>
    /// Gets one second as its time-out, which the tests reach by moving the fake clock.
    /// </summary>
    private readonly StateMachine _machine;

    public StateMachineTests() => _machine = new StateMachine(this, _main.Scheduler, TimeSpan.FromSeconds(1), _time);

    public void Dispose()
    {
        // The machine runs on the scheduler of _main, so it is closed first.
        _machine.Dispose();
        _main.Dispose();
    }

    /// <summary>
    /// The base exception is logged, so a wrapping AggregateException doesn't hide the message.
    /// </summary>
    void ITypedMessageListener<Exception>.HandleMessage(Exception message) => _log.Add(message.GetBaseException().Message);

    /// <summary>
    /// State and factory in one: Enter returns the object itself. A stubborn state notes Exit but
    /// doesn't end its Lifecycle.
    /// </summary>
    private sealed class TestState(List<string> log, string name, bool stubborn = false) : IState, IStateFactory<TestState>
    {
        public TaskCompletionSource End { get; } = new();
        /// <summary>
        /// Finished by default, so Enter passes at once. A test that hands in an open source
        /// decides itself when, or whether, entering succeeds.
        /// </summary>
        public TaskCompletionSource Entrance { get; init; } = Done();
        /// <summary>
        /// Runs inside Exit, before the state ends, so a test can act in the middle of a turn.
        /// </summary>
        public Action? Leaving { get; init; }
        public Task Lifecycle => End.Task;

        public async Task<TestState> Enter()
        {
            log.Add($"enter {name}");
            await Entrance.Task;
            return this;
        }

        public void Exit()
        {
            log.Add($"exit {name}");
            Leaving?.Invoke();
            // Exit can come more than once, or after End has failed, and SetResult would throw
            // then.
            if (!stubborn) End.TrySetResult();
        }

        private static TaskCompletionSource Done()
        {
            var source = new TaskCompletionSource();
            source.SetResult();
            return source;
        }
    }

    [Fact]
    public void A_state_that_wont_end_delays_the_next_by_exactly_the_time_out()
    {
        _machine.Turn(new TestState(_log, "mule", stubborn: true), "first");
        _main.Until(() => _machine.CurrentStateName == "first");
        _machine.Turn(new TestState(_log, "cat"), "second");
        _main.Settle();
        _time.Advance(TimeSpan.FromMilliseconds(999));
        _main.Settle();
        // At 999 ms the mule has been asked to leave twice, but the cat must not have entered. The
        // last millisecond completes the second.
        Assert.Equal(["enter mule", "exit mule", "exit mule"], _log);
        _time.Advance(TimeSpan.FromMilliseconds(1));
        _main.Until(() => _machine.CurrentStateName == "second");
        Assert.Equal(["enter mule", "exit mule", "exit mule", "enter cat"], _log);
    }

    [Fact]
    public void A_state_that_is_entered_after_its_turn_has_timed_out_still_exits()
    {
        var middle = new TestState(_log, "middle") { Entrance = new() };
        // EnterMiddle runs at each exit of "first". The first time, "middle" hasn't begun to enter
        // and nothing happens. The exit that follows the turn to "last" lets "middle" in, while
        // the machine is already on its way past it.
        _machine.Turn(new TestState(_log, "first") { Leaving = EnterMiddle }, "first");
        _main.Until(() => _machine.CurrentStateName == "first");
        _machine.Turn(middle, "middle");
        _main.Until(() => _log.Contains("enter middle"));
        _machine.Turn(new TestState(_log, "last"), "last");
        _main.Until(() => _machine.CurrentStateName == "last");
        // The entry before last must be this exit, directly followed by "enter last".
        Assert.Equal("exit middle", _log[^2]);

        void EnterMiddle()
        {
            if (!_log.Contains("enter middle")) return;
            middle.Entrance.SetResult();
            _main.Until(() => _machine.CurrentStateName == "middle");
        }
    }

    [Fact]
    public void Two_quick_turns_enter_both_in_order()
    {
        var slow = new TestState(_log, "slow") { Entrance = new() };
        _machine.Turn(slow, "slow");
        _machine.Turn(new TestState(_log, "quick"), "quick");
        _main.Settle();
        // The second turn has to wait, because the first state is still entering.
        Assert.Equal(["enter slow"], _log);
        slow.Entrance.SetResult();
        _main.Until(() => _machine.CurrentStateName == "quick");
        Assert.Equal(["enter slow", "exit slow", "enter quick"], _log);
    }

    [Fact]
    public void Failures_are_reported_and_the_machine_still_turns()
    {
        var late = new TestState(_log, "late");
        _machine.Turn(late, "late");
        _main.Until(() => _machine.CurrentStateName == "late");
        late.End.SetException(new InvalidOperationException("broke"));
        var broken = new TestState(_log, "broken") { Entrance = new() };
        // Fails before the turn, so Enter logs its line and then throws at the await.
        broken.Entrance.SetException(new InvalidOperationException("locked"));
        _machine.Turn(broken, "broken");
        _main.Until(() => _log.Contains("locked"));
        // A failed entry leaves the old name in place. The next turn therefore exits "late" again,
        // which explains its second exit in the log.
        Assert.Equal("late", _machine.CurrentStateName);
        _machine.Turn(new TestState(_log, "cat"), "cat");
        _main.Until(() => _machine.CurrentStateName == "cat");
        Assert.Equal(["enter late", "broke", "exit late", "enter broken", "locked", "exit late", "enter cat"], _log);
    }

    [Fact]
    public void A_merged_state_ends_with_either_part_and_exits_the_other_on_request()
    {
        var other = new TestState(_log, "other");
        var union =
            States.Merge(States.Schedule(() => throw new InvalidOperationException("broke"), TimeSpan.FromSeconds(30), _time), other);
        _time.Advance(TimeSpan.FromSeconds(30));
        _main.Until(() => union.Lifecycle.IsCompleted);
        Assert.True(union.Lifecycle.IsFaulted);
        // The scheduled part has failed after 30 seconds, which ends the union but doesn't touch
        // the other part. Only Exit passes on to it.
        Assert.Empty(_log);
        union.Exit();
        Assert.Equal(["exit other"], _log);
    }
}
