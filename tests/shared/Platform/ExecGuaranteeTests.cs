/*
 * Checks that work runs under tokens which are used up by success and given back after a failure.
 * The class is itself the storage behind ExecGuarantee and CommandGuard: adding, erasing and
 * releasing a token write to _log, and so does the work, so one list shows both the calls and
 * their order. Tokens in _refused can't be held, and _time moves when a test advances it. The last
 * test checks that command effects don't stop each other.
 */
using Microsoft.Extensions.Time.Testing;
using Shared.App.Model;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.Platform.Execution;

namespace SharedTests.Platform;

public class ExecGuaranteeTests : IExecGuaranteeStorage
{
    private static readonly ExecGuaranteedActionOptions _options = new(TimeSpan.FromMinutes(1), Forget: true);
    private readonly FakeTimeProvider _time = new();
    private readonly List<string> _log = [];
    private readonly HashSet<string> _refused = [];
    private readonly ExecGuarantee _guarantee;

    public ExecGuaranteeTests() => _guarantee = new ExecGuarantee(this, _time);

    Task IExecGuaranteeStorage.AddTask(string token, string origin, string details)
    {
        _log.Add($"add {token} for {origin}");
        return Task.CompletedTask;
    }

    /// <summary>
    /// A refusal arrives as a failed task. Holding a token leaves no entry in the log; what becomes
    /// of the hold later does.
    /// </summary>
    Task<IExecGuaranteeArgs> IExecGuaranteeStorage.HoldTask(string token) => _refused.Contains(token)
        ? Task.FromException<IExecGuaranteeArgs>(new ExecGuaranteeException.UnknownToken(token))
        : Task.FromResult<IExecGuaranteeArgs>(new Hold(_log, token));

    private sealed class Hold(List<string> log, string token) : IExecGuaranteeArgs
    {
        public Task Erase(bool forget) { log.Add($"erase {token}"); return Task.CompletedTask; }
        public Task Release() { log.Add($"release {token}"); return Task.CompletedTask; }
    }

    /// <summary>
    /// Fails through the returned task and not by throwing, which makes a difference to what
    /// Perform reports.
    /// </summary>
    private Func<Task> Work(Exception? failure = null) => () =>
    {
        _log.Add("work");
        return failure is null ? Task.CompletedTask : Task.FromException(failure);
    };

    [Fact]
    public async Task A_token_is_used_up_by_success_and_released_by_failure()
    {
        await _guarantee.Retrieve("a").Perform(Work(), _options);
        // A failed task reaches the caller wrapped, with its exception inside, while work that
        // throws before it returns a task lets its own exception through. The token is released
        // both times.
        var failed = await Assert.ThrowsAsync<ExecGuaranteeException.ExecutionException>(
            () => _guarantee.Retrieve("b").Perform(Work(new FormatException()), _options));
        Assert.IsType<FormatException>(Assert.Single(failed.InnerExceptions));
        await Assert.ThrowsAsync<FormatException>(() => _guarantee.Retrieve("c").Perform(() => throw new FormatException(), _options));
        // This work has no end, so the call must not be awaited before the clock has moved by the
        // one minute of _options.
        var late = _guarantee.Retrieve("d").Perform(() => new TaskCompletionSource().Task, _options);
        _time.Advance(TimeSpan.FromMinutes(1));
        await Assert.ThrowsAsync<ExecGuaranteeException.ExecutionTimeout>(() => late);
        Assert.Equal(["work", "erase a", "work", "release b", "release c", "release d"], _log);
    }

    [Fact]
    public async Task Joined_tokens_are_used_together_or_not_at_all()
    {
        IExecGuaranteedAction[] actions = [.. new[] { "a", "b", "c" }.Select(_guarantee.Retrieve)];
        // The work runs once for the three tokens, and they are erased after it.
        await actions.JoinActions().Perform(Work(), _options);
        Assert.Equal(["work", "erase a", "erase b", "erase c"], _log);

        _log.Clear();
        _refused.Add("b");
        await Assert.ThrowsAsync<ExecGuaranteeException.UnknownToken>(() => actions.JoinActions().Perform(Work(), _options));
        // One refused token keeps the work from running, and the tokens that were held are given
        // back.
        Assert.Equal(["release a", "release c"], _log);

        _log.Clear();
        _refused.Clear();
        // Cancelled work still uses up its tokens, unlike work that fails.
        var cancelled = new CancellationToken(canceled: true);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(
            () => actions.JoinActions().Perform(() => Task.FromCanceled(cancelled), _options));
        Assert.Equal(["erase a", "erase b", "erase c"], _log);

        // Joining no actions still gives one that runs its work.
        await Array.Empty<IExecGuaranteedAction>().JoinActions().Perform(Work(), _options);
        Assert.Equal("work", _log[^1]);
    }

    /// <summary>
    /// A null sign means that this guardian asks for no token. The check refuses a command with an
    /// image, which lets a test choose the outcome through the command.
    /// </summary>
    private sealed class Guardian(string? sign) : ICommandGuardian<AdminAddItems>
    {
        public string? Sign(AdminAddItems command) => sign;
        public Task CheckSign(AdminAddItems command, string origin) =>
            command.ImageUrl is null ? Task.CompletedTask : Task.FromException(new InvalidOperationException($"not for {origin}"));
    }

    [Fact]
    public async Task A_guarded_command_is_prepared_and_then_runs_under_its_signs()
    {
        var guard = new CommandGuard(this, "Molly", _time);
        guard.Add(new Guardian("gift"));
        guard.Add(new Guardian(null));
        // Prepare stores the token that Employ uses later, so it comes first. The second guardian
        // adds nothing, and neither does AreaLoaded, for which no guardian is registered.
        await guard.Prepare(new AdminAddItems());
        await guard.Prepare(new AreaLoaded());
        // A refused command must not leave a token behind: the log has a single "add gift".
        await Assert.ThrowsAsync<InvalidOperationException>(() => guard.Prepare(new AdminAddItems { ImageUrl = "x" }));
        await guard.Employ(new AdminAddItems()).Perform(Work(), _options);
        await guard.Employ(new AreaLoaded()).Perform(Work(), _options);
        Assert.Equal(["add gift for Molly", "work", "erase gift", "work"], _log);
    }

    private sealed class Effect(List<string> log, string name) : ICommandEffect<Command>
    {
        public Task Produce(Command command, PlayerProgress playerProgress)
        {
            // Logs before it throws, so the log proves that the effect was reached.
            log.Add($"{name} for {playerProgress}");
            throw new InvalidOperationException(name);
        }
    }

    [Fact]
    public async Task A_failing_command_effect_doesnt_stop_the_others()
    {
        var effects = new CommandEffect();
        effects.Add(new Effect(_log, "letter"));
        effects.Add(new Effect(_log, "fireworks"));
        // Both exceptions stay inside Produce; if one got out, this await would fail the test.
        await effects.Produce(new AreaLoaded(), PlayerProgress.CreateLocal("Molly"));
        Assert.Equal(["letter for Molly", "fireworks for Molly"], _log);
    }
}
