/*
 * Checks GameStateProcessor, which runs commands on the local game at once, keeps them pending
 * until the server has them, and moves the town's clock. Start builds a processor from a snapshot,
 * and Server and Device stand in for its surroundings: the one records or refuses batches, the
 * other keeps the exported blobs and the commands received. Tick takes the reading of a clock, not
 * the time since the last call, so only differences between readings count. The fake time provider
 * is separate from these readings and matters when a game starts and for the time since a sync.
 */
using Microsoft.Extensions.Time.Testing;
using Shared.App.Features.Game.Model;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Commands;
using Shared.Platform.Messages;
using Shared.Platform.Service;
using Shared.Player;
using Shared.Player.Feedback;
using Shared.Tutorial;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Game;

public class GameStateProcessorTests
{
    private readonly FakeTimeProvider _time = new(TestTown.Start);
    private readonly Server _server = new();
    private readonly Device _device = new();
    private readonly GameStateProcessor _game;

    /// <summary>
    /// Without saved blobs a new game begins. Loading it leaves two commands pending,
    /// UpdateGameArea and AreaLoaded, and the counts in the tests include them.
    /// </summary>
    public GameStateProcessorTests() => _game = Start(new ContextSnapshotData(new DesignModels(new SampleDesign().Data), null, null));

    private GameAreaState Area => _game.Context.Player.GameArea;
    private IEnumerable<Type> Pending => _game.Context.GetPendingCommands().Select(command => command.GetType());

    [Fact]
    public void Loading_a_game_runs_two_commands_and_keeps_those_that_the_server_lacks()
    {
        _game.Update(new ViewState.Mark("unsent"));
        Assert.Equal([typeof(UpdateGameArea), typeof(AreaLoaded), typeof(ViewState.Mark)], Pending);
        // Taken before "later" runs, so this blob can't contain that mark.
        var old = new SavedBlob(_device.Player!.Data!, "1", _device.Player.IsCompressed);
        _game.Update(new ViewState.Mark("later"));

        // The server's game is older than the device's commands.
        _time.Advance(TimeSpan.FromHours(1));
        var next = Start(new ContextSnapshotData(_game.Context.Models, old, _device.LocalState));

        // The mark is missing from the old blob, so it must come from replaying the pending
        // commands in the local state.
        Assert.True(next.Context.Player.GameArea.View.IsMarked("later"));
        // Four commands were pending, two from loading and two marks, and the second start adds
        // its own two.
        Assert.Equal(6, next.Context.GetPendingCommands().Length);
        Assert.Equal(TestTown.Start.AddHours(1), next.Context.Player.GameArea.CurrentTime);
    }

    [Fact]
    public void The_clock_moves_without_commands_until_a_timer_is_due()
    {
        var before = _game.Context.GetPendingCommands().Length;
        // The first reading only sets the base, so 5 moves nothing and 5.5 then moves the town by
        // half a second.
        _game.Tick(TimeSpan.FromSeconds(5));
        Assert.Equal(TestTown.Start, Area.CurrentTime);
        _game.Tick(TimeSpan.FromSeconds(5.5));
        Assert.Equal(TestTown.Start.AddSeconds(0.5), Area.CurrentTime);
        Assert.Equal(before, _game.Context.GetPendingCommands().Length);

        _game.Update(new DebugAdvanceTime(TimeSpan.FromDays(1)));
        _game.Tick(TimeSpan.FromSeconds(6));
        // Half a second from before, the day of the debug command, and half a second between the
        // readings 5.5 and 6. This time the step is recorded as a command.
        Assert.Equal(TestTown.Start.AddDays(1).AddSeconds(1), Area.CurrentTime);
        Assert.Equal(typeof(UpdateGameArea), Pending.Last());
    }

    [Fact]
    public void The_town_goes_on_after_the_machines_clock_was_set_back()
    {
        foreach (var seconds in (ReadOnlySpan<double>)[3600, 3601, -7200, -7199]) _game.Tick(TimeSpan.FromSeconds(seconds));
        // From 3600 to 3601 is one second, the jump back counts as nothing, and from -7200 to
        // -7199 is another second.
        Assert.Equal(TestTown.Start.AddSeconds(2), Area.CurrentTime);
    }

    [Fact]
    public void A_clock_that_was_slow_for_a_while_brings_no_time_twice()
    {
        // The clock is wrong for some seconds while the game runs.
        foreach (var seconds in (ReadOnlySpan<double>)[3600, 3601, -7200, -7199, 3605, 3606]) _game.Tick(TimeSpan.FromSeconds(seconds));
        // The same two seconds as above come first. The jump from -7199 to 3605 then adds only 3,
        // because 2 of the 5 seconds since 3600 were already counted, and 3606 adds the last one.
        Assert.Equal(TestTown.Start.AddSeconds(6), Area.CurrentTime);

        // The clock is wrong when the next game begins.
        _game.Tick(TimeSpan.FromDays(5000));
        // The fake time still stands at the start, so the new game begins with a town that is
        // ahead of its clock.
        var (town, next) = (Area.CurrentTime, Start(new ContextSnapshotData(_game.Context.Models, _device.Player, _device.LocalState)));
        foreach (var seconds in (ReadOnlySpan<double>)[1, 3]) next.Tick(TimeSpan.FromSeconds(seconds));
        // The reading makes up for the town's lead, and that part must not count again. What
        // remains is the distance from 1 to 5, hence 4 seconds.
        next.Tick(town - TestTown.Start + TimeSpan.FromSeconds(5));
        Assert.Equal(town.AddSeconds(4), next.Context.Player.GameArea.CurrentTime);
    }

    [Fact]
    public void A_town_misses_nothing_while_its_machine_sleeps_for_weeks()
    {
        _game.Tick(TimeSpan.FromSeconds(1));
        _game.Tick(TimeSpan.FromSeconds(1) + TimeSpan.FromDays(20));
        // The 20 days arrive in a single tick and count in full.
        Assert.Equal(TestTown.Start.AddDays(20), Area.CurrentTime);
    }

    /// <summary>With an empty battery, a machine's clock starts in 1970, until the network or a person sets it.</summary>
    [Fact]
    public void A_clock_that_was_decades_slow_is_made_up_for_at_the_next_start()
    {
        _game.Tick(TimeSpan.FromSeconds(1));
        _game.Tick(TimeSpan.FromDays(20000));
        // A single tick moves the town by 28 days here, although the reading jumped by almost
        // 20000. The next start takes the rest from the time provider.
        Assert.Equal(TestTown.Start.AddDays(28), Area.CurrentTime);

        _time.Advance(TimeSpan.FromDays(20000));
        var next = Start(new ContextSnapshotData(_game.Context.Models, _device.Player, _device.LocalState));
        Assert.Equal(TestTown.Start.AddDays(20000), next.Context.Player.GameArea.CurrentTime);
    }

    [Fact]
    public async Task What_was_played_reaches_the_server_once()
    {
        _server.Inbox = [new AdminAddItems { SequenceNumber = 7 }.Pack()];
        // Runs inside of Server.Sync, after the batch was handed over and before it is recorded.
        // The mark is therefore not part of the batch and must still be pending afterwards.
        _server.WhileBusy = () => _game.Update(new ViewState.Mark("meanwhile"));
        await _game.Sync();

        Assert.Equal(2, _server.Executed.Count);
        Assert.Equal([typeof(ViewState.Mark)], Pending);
        // The command from the inbox is handed to the device with its own number and isn't run by
        // the sync itself, so it doesn't appear among the pending ones.
        Assert.Equal(7, Assert.Single(_device.Received).SequenceNumber);
        _time.Advance(TimeSpan.FromSeconds(30));
        Assert.Equal(TimeSpan.FromSeconds(30), _game.TimeSinceLastSync);
    }

    [Fact]
    public async Task Without_a_connection_the_game_goes_on()
    {
        _server.Failure = new ServiceException.UnavailableConnection("No fish, no net.");
        await _game.Sync();
        // Server.Check would approve, since no refusal is set. The false comes from the failing
        // Sync, and the command doesn't run: only the two loading commands are pending.
        Assert.False(await _game.UpdateSensitive(new ViewState.Mark("step")));
        Assert.False(_game.Lifecycle.IsCompleted);
        Assert.Equal(2, Pending.Count());
        Assert.NotNull(_device.Player);
        Assert.True(_game.IsOffline);

        _server.Failure = null;
        await _game.Sync();
        Assert.False(_game.IsOffline);
    }

    [Fact]
    public async Task A_server_that_refuses_ends_the_game()
    {
        _server.Failure = new InvalidOperationException("Who are you?");
        // Unlike a lost connection, any such error reaches the caller and faults Lifecycle.
        await Assert.ThrowsAsync<InvalidOperationException>(_game.Sync);
        Assert.True(_game.Lifecycle.IsFaulted);
        _game.Update(new ViewState.Mark("after the end"));
        // The snapshot was reset, and an update after the end doesn't write it again.
        Assert.Null(_device.Player);
    }

    [Fact]
    public async Task A_gift_that_was_just_taken_isnt_offered_again()
    {
        var gift = new AdminAddItems { Sign = "for you" };
        _server.Inbox = [gift.Pack()];
        // The gift runs on the device while the inbox still lists it, so the processor has to
        // leave it out when it passes the inbox on.
        _server.WhileBusy = () => _game.Update(gift);
        await _game.Sync();
        Assert.Empty(_device.Received);
    }

    [Fact]
    public void A_refused_command_changes_nothing_and_a_failing_one_ends_the_game()
    {
        Assert.Null(_game.Update(new GameRating.Update(6, null)));
        Assert.False(_game.Lifecycle.IsCompleted);

        _game.Update(new ViewState.Mark("sent all the same"));
        // 4000 days are more than a town accepts at once. This failure is an exception rather than
        // a refusal, so it ends the game, and Lifecycle wraps the cause.
        Assert.Null(_game.Update(new UpdateGameArea(TimeSpan.FromDays(4000))));
        Assert.Equal("Wrong time.", _game.Lifecycle.Exception!.InnerException!.Message);
        // The two loading commands and the mark were sent without a call of Sync. The server's
        // tasks are complete when returned, so nothing has to be awaited.
        Assert.Equal(3, _server.Executed.Count);
        Assert.Null(_device.Player);
    }

    [Fact]
    public void A_listener_cannot_run_a_command_inside_of_another()
    {
        _game.Context.Dispatcher.Listen<ViewState.Mark>(_ => _game.Update(new GameRating.Reset()));
        // The outer command still returns its result. The inner one is rejected before it gets a
        // number, hence the 0 in the message.
        Assert.NotNull(_game.Update(new ViewState.Mark("step")));
        Assert.StartsWith("Can't execute (0 - Shared.Player.Feedback.GameRating+Reset)",
            _game.Lifecycle.Exception!.InnerException!.Message);
    }

    /// <summary>
    /// A refusal with the text "DuplicateRequest" counts as granted, yet the command doesn't run
    /// here: the rating stays null. None of the cases ends the game.
    /// </summary>
    [Theory]
    [InlineData(5, null, true)]
    [InlineData(6, null, false)]        // The server approves, but the rules here refuse the command. That must not count as success.
    [InlineData(5, "No.", false)]
    [InlineData(5, "DuplicateRequest", true)]
    public async Task The_server_agrees_before_a_sensitive_command_runs(int rating, string? refusal, bool granted)
    {
        _server.Refusal = refusal;
        Assert.Equal(granted, await _game.UpdateSensitive(new GameRating.Update(rating, null)));
        Assert.Equal(granted && refusal is null, _game.Context.Player.Profile.Rating is not null);
        Assert.False(_game.Lifecycle.IsCompleted);
    }

    /// <summary>
    /// The device is passed twice, as cache and as inbox. Server and Device outlive the processor,
    /// so a second game can start from what the first one saved.
    /// </summary>
    private GameStateProcessor Start(ContextSnapshotData data) =>
        new(new ContextSnapshot(data, _time.GetUtcNow().UtcDateTime), _server, _device, _device, _time);

    private sealed class Server : IGameSynchronizer
    {
        public List<CommandPack> Executed { get; } = [];
        public CommandPack[] Inbox { get; set; } = [];
        public Exception? Failure { get; set; }
        public string? Refusal { get; set; }
        public Action? WhileBusy { get; set; }

        public Task Sync(CommandBatch batch)
        {
            // Failure affects this method alone; Check and Load answer as usual. A failing sync
            // neither calls WhileBusy nor records anything.
            if (Failure is not null) return Task.FromException(Failure);
            WhileBusy?.Invoke();
            Executed.AddRange(batch.Commands);
            return Task.CompletedTask;
        }

        public Task Check(CommandBatch batch) =>
            Refusal is null ? Task.CompletedTask : Task.FromException(new InvalidOperationException(Refusal));

        public Task<Inbox> Load() => Task.FromResult(new Inbox().With(new { _commands = Inbox }));
    }

    private sealed class Device : IGameFeatureCache, ICommandInbox
    {
        public SavedBlob? Player { get; private set; }
        public SavedBlob? LocalState { get; private set; }
        public List<Command> Received { get; } = [];

        public bool IgnoreSnapshot => false;
        public Task<SavedBlob?> GetLocalState() => Task.FromResult(LocalState);
        /// <summary>
        /// The tests pass the snapshot to the processor themselves, so a call of this method would
        /// be a surprise and fails the test.
        /// </summary>
        public Task<ContextSnapshot?> GetSnapshot() => throw new NotSupportedException();

        /// <summary>
        /// Both blobs are exported in one step, so they always describe the same moment of the
        /// game.
        /// </summary>
        public Task UpdateSnapshot(PlayerContext context)
        {
            (Player, LocalState) = (context.ExportPlayer(), context.ExportLocalState());
            return Task.CompletedTask;
        }

        /// <summary>
        /// Tests recognize a game that ended by the null that this leaves in Player.
        /// </summary>
        public Task ResetSnapshot()
        {
            (Player, LocalState) = (null, null);
            return Task.CompletedTask;
        }

        public void ReceiveCommand(Command command) => Received.Add(command);
    }
}
