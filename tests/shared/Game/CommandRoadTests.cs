/*
 * Checks the road of a command: CommandExecutor compares its number with the last one the town
 * knows, runs it, and compares checksums; Pack and Unpack turn it into bytes and back. The last
 * test exports a whole player context and builds a second one from the two blobs. Each test has
 * its own TestTown, and Numbered makes a harmless command for it.
 */
using Game.Protobuf;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.Player;
using Shared.Player.Feedback;
using Shared.Tutorial;
using SharedTests.GameArea;

namespace SharedTests.Game;

public class CommandRoadTests
{
    private readonly TestTown _town = new();

    [Fact]
    public void Commands_run_in_the_order_of_their_numbers()
    {
        var executor = new CommandExecutor(_town.Context);
        Assert.True(executor.ExecuteClientCommand(Numbered(1)));
        Assert.True(executor.ExecuteClientCommand(Numbered(1)));     // This number is known already, so the command doesn't run.
        // The town knows number 1, so 3 would leave a gap and is rejected with an exception.
        // Number 2 is still accepted afterwards.
        var failure = Assert.Throws<FutureCommandException>(() => executor.ExecuteClientCommand(Numbered(3)));
        Assert.Equal("3 Shared.Tutorial.ViewState+Mark", failure.Message);

        var second = Numbered(2);
        Assert.True(executor.ExecuteClientCommand(second));
        // The result 2 fits two runs of the command: the repeated number 1 has left no trace.
        Assert.Equal((2, 2), (second.Result, _town.Area.LastSequenceNumber));
    }

    [Fact]
    public void A_refused_command_takes_no_number()
    {
        var executor = new CommandExecutor(_town.Context);
        // A rating of 6 breaks the command's own rule, while 5 is accepted further below. The
        // client's path reports this as false, the server's path throws.
        var refused = new GameRating.Update(6, null) { SequenceNumber = 1, GameAreaTime = _town.Time };
        Assert.False(executor.ExecuteClientCommand(refused));
        Assert.Throws<CheckCommandException>(() => executor.ExecuteServerBatch([refused]));
        Assert.Equal(0, _town.Area.LastSequenceNumber);
    }

    [Fact]
    public void A_game_that_differs_from_the_senders_is_noticed()
    {
        var command = Numbered(1);
        command.Checksum = "other";
        Assert.Throws<ChecksumMismatchException>(() => new CommandExecutor(_town.Context).ExecuteClientCommand(command));
        // The number is taken in spite of the exception, so a second attempt with number 1 would
        // count as known and not run.
        Assert.Equal(1, _town.Area.LastSequenceNumber);
    }

    [Fact]
    public void The_format_of_packed_commands_is_unchanged()
    {
        // The moment is fixed to the millisecond because the command carries the town's time, and
        // the expected bytes hold for that time alone.
        var town = new TestTown(new DateTime(2020, 3, 7, 14, 5, 9, 42, DateTimeKind.Utc));
        var command = new UpdateGameArea(TimeSpan.FromHours(1)) { SequenceNumber = 1, GameAreaTime = town.Time };
        new CommandExecutor(town.Context).ExecuteClientCommand(command);

        var pack = command.Pack();
        // A round trip alone would still pass if writer and reader changed together. The literal
        // bytes also catch that.
        Assert.Equal("AA06070880D0918E86010A0010A082C5DD88D4F0EB081801", Convert.ToHexString(pack.Data));
        Assert.Equal("Shared.GameArea.Commands.UpdateGameArea", pack.Type);

        var read = pack.Unpack(town.Context.ProtoContext);
        Assert.Equal((command.SequenceNumber, command.GameAreaTime, command.Checksum, command.Sign),
            (read.SequenceNumber, read.GameAreaTime, read.Checksum, read.Sign));
        // Equal bytes show that the command's own content was read back too, not just the four
        // fields compared above.
        Assert.Equal(pack.Data, ProtoSerializer.Instance.Serialize(read));
    }

    [Fact]
    public void A_game_is_saved_and_goes_on()
    {
        _town.Run(new ViewState.Mark("step"));
        _town.Run(new GameRating.Update(5, "Purr!"));
        // This command is only queued, not run, and has to survive the export as a pending one.
        _town.Context.AddPendingCommands([Numbered(1)]);

        var player = _town.Context.ExportPlayer();
        var local = _town.Context.ExportLocalState();
        Assert.Equal((true, false), (player.IsCompressed, local.IsCompressed));
        // The time argument is left at its default, so the right CurrentTime below can come only
        // from the saved data.
        var copy = new PlayerContext(_town.Context.Models, player, local, default);

        Assert.True(copy.Player.GameArea.View.IsMarked("step"));
        Assert.Equal((5, _town.Time), (copy.Player.Profile.Rating!.Rating, copy.Player.Profile.Rating.RatingTime));
        Assert.Equal(_town.Time, copy.Player.GameArea.CurrentTime);
        Assert.IsType<ViewState.Mark>(Assert.Single(copy.GetPendingCommands()));
        Assert.Equal(player.Data, copy.ExportPlayer().Data);
    }

    private ViewState.Mark Numbered(long number) => new("step") { SequenceNumber = number, GameAreaTime = _town.Time };
}
