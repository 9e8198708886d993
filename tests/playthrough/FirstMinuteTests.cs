/*
 * Plays the first minutes of a new town against a test server and reads what the game asks of it.
 * The constructor gives the town a callback that puts a relay in front of each server it is
 * handed, and the tests compare the calls seen there with the commands still pending on the
 * device. Play adds marks as commands that are easy to recognise, and Sync waits until none is
 * pending. A new relay starts with an empty record, so after a restart Said covers only the new
 * run.
 */
using ClientTests;
using Game.App;
using Game.Managers;
using Game.UI.Dialogs;
using ServerTests;
using Shared.App;
using Shared.GameArea.Commands;
using Shared.Player;
using Shared.Tutorial;

namespace PlaythroughTests;

public sealed class FirstMinuteTests : IDisposable
{
    /// <summary>
    /// Set by the callback below while the town is being built, so it must not be used before the
    /// constructor has finished.
    /// </summary>
    private Relay? _line;
    private readonly TestTown _town;

    public FirstMinuteTests() => _town = new(server =>
    {
        _line?.Dispose();
        _line = new(server);
        return _line.EndPoint;
    });

    /// <summary>
    /// Each access reads the record again, and an entry is a number and a call, such as "1
    /// GetStateCall".
    /// </summary>
    private string[] Said => [.. Conversation.Read(_line!.Said)];
    private IEnumerable<Type> Pending => _town.Game.Context.GetPendingCommands().Select(command => command.GetType());

    public void Dispose()
    {
        _town.Dispose();
        _line!.Dispose();
    }

    /// <summary>
    /// The marks count from zero: Play(10, "before") leaves "before 0" to "before 9" and takes one
    /// second of game time.
    /// </summary>
    private void Play(int commands, string name)
    {
        for (var i = 0; i < commands; i++)
        {
            Assert.Equal(1, _town.Game.Mark($"{name} {i}"));
            _town.Run(seconds: 0.1);
        }
    }

    private void Sync()
    {
        // Commands aren't sent at once, so give the game its half minute before waiting for the
        // list to empty.
        _town.Run(seconds: 30);
        _town.Until(() => !Pending.Any());
    }

    [Fact]
    public void A_new_player_gets_a_town_and_half_a_minute_later_the_server_knows_it()
    {
        Assert.Equal(["0 RpcHandshake", "1 GetStateCall"], Said);
        Assert.Equal(2, _town.Area.LastSequenceNumber);
        Assert.Equal([typeof(UpdateGameArea), typeof(AreaLoaded)], Pending);

        Sync();
        // The inbox call may come after the batch has been confirmed, so wait for it separately.
        _town.Until(() => Said.Length == 4);
        Assert.Equal(["2 ExecuteBatchCall", "3 CheckInboxCall"], Said[2..]);
        _town.CheckBothSidesAgree();
    }

    [Theory]
    [InlineData(0.5), InlineData(5)]          // After four hours the device loads the server's game, and adds its own unsent commands.
    public void A_killed_process_loses_nothing(double hoursLater)
    {
        Sync();
        Play(10, "before");
        _town.Kill(TimeSpan.FromHours(hoursLater));
        // After 0.5 hours the game must open without any call, after 5 hours it must ask the
        // server.
        Assert.Equal(hoursLater > 4, Said.Length > 0);
        Assert.True(_town.Game.IsMarked("before 9"));
        // Exactly ten: fewer would mean lost marks, more would mean marks that were added twice.
        Assert.Equal(10, Pending.Count(command => command == typeof(ViewState.Mark)));
        Sync();
        _town.CheckBothSidesAgree();
    }

    [Fact]
    public void However_much_is_played_the_server_is_asked_every_few_hours_and_by_every_new_program()
    {
        _town.Restart(TimeSpan.FromHours(3));
        Assert.Empty(Said);
        Play(1, "late");
        // Neither pause reaches four hours, but together they make 4.5, so playing or restarting
        // in between must not put off the next question.
        _town.Restart(TimeSpan.FromHours(1.5));
        Assert.NotEmpty(Said);

        _town.Version = "1.0.1";
        _town.Restart();
        Assert.NotEmpty(Said);
        Assert.True(_town.Game.IsMarked("late 0"));
    }

    [Fact]
    public void A_lost_answer_doesnt_stop_the_game()
    {
        Sync();
        Play(3, "before");
        _line!.LoseAnswers = true;
        _town.Run(seconds: 30);
        // The batch has now left the device, but its answer is lost, so the game can't know
        // whether the server ran it.
        _town.Until(() => Said[^1].EndsWith("ExecuteBatchCall", StringComparison.Ordinal));
        Play(3, "meanwhile");
        _line.LoseAnswers = false;
        Sync();
        _town.CheckBothSidesAgree();
    }

    [Fact]
    public void A_game_that_was_played_on_another_device_goes_on_from_there()
    {
        Sync();
        _town.ExpectsErrors = true;
        using (var another = _town.ConnectAnotherDevice())
        {
            var there = _town.Load(another).Player;
            // The step continues the loaded game: it takes the next sequence number and the
            // current time of that area.
            var step = new ViewState.Mark("there") { SequenceNumber = there.GameArea.LastSequenceNumber + 1, GameAreaTime = there.GameArea.CurrentTime };
            var played = another.GetGameFeature(Bootstrap.App!.LocalProgress).ExecuteCommand(there.PackCommandBatch([step]));
            // Wait inside the block, because the connection is disposed at its end.
            _town.Until(() => played.IsCompletedSuccessfully);
        }
        _town.Until(() => _town.World.Find("MessageBox") is not null);      // It says that this device's game has ended.

        // The device starts with its own game, until it learns that the server has a newer one.
        _town.Restart();
        Assert.False(_town.Game.IsMarked("there"));
        _town.Run(seconds: 30);
        _town.Until(() => _town.World.Find("error.bootstrap.reloadButton") is not null);
        _town.BeginAnew(() => _town.Click("error.bootstrap.reloadButton"));
        Assert.True(_town.Game.IsMarked("there"));
    }

    [Fact]
    public void Without_the_design_data_the_game_waits_and_forgets_nothing()
    {
        Sync();
        Play(3, "before");
        _town.ExpectsErrors = true;
        var options = _town.Options;
        _town.Options = options with { HostName = "no such name" };        // So the client gets an invalid address.
        // Without the cached model the game depends on the download, which the wrong host name
        // prevents.
        Directory.Delete(AppConfig.ModelCachePath(_town.World.Application), recursive: true);
        _town.Restart(TimeSpan.FromHours(5));
        Assert.NotNull(_town.World.Find("ui.sync.button"));

        _town.Options = options;
        _town.Restart();
        Assert.True(_town.Game.IsMarked("before 2"));
        Sync();
        _town.CheckBothSidesAgree();
    }
}
