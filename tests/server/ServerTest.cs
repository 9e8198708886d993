/*
 * Gives each derived test a fresh server and one device, which xUnit creates through
 * InitializeAsync and ends through DisposeAsync. Play makes moves the usual way, through the
 * device's game, while Send packs a command for the server without running it in that game.
 * Refuses builds on Send to check the server's own judgement, and Stored reads what the server
 * holds.
 */
using Shared.App;
using Shared.Game;
using Shared.Game.Commands;
using Shared.Tutorial;

namespace ServerTests;

/// <summary>A test with a running server and a player's device.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    private protected TestServer _server = null!;
    private protected TestDevice _device = null!;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.Start();
        _device = new TestDevice(_server, "Lucky");
    }

    public ValueTask DisposeAsync()
    {
        // The device goes first, while the server that it talks to still runs.
        _device.Dispose();
        _server.Dispose();
        GC.SuppressFinalize(this);
        return default;
    }

    private protected static IEnumerable<Type> Pending(IGameState game) =>
        game.Context.GetPendingCommands().Select(command => command.GetType());

    private protected static void Play(IGameStateProcessor game, int count, string name)
    {
        // Numbers start at 0 in every call, so a second call with the same name repeats the same
        // marks.
        for (var i = 0; i < count; i++) Assert.NotNull(game.Update(new ViewState.Mark($"{name} {i}")));
    }

    /// <summary>The game as the server has stored it.</summary>
    private protected async Task<byte[]> Stored() => (await _device.Environment.GetGameFeature(_device.LocalProgress).FetchState()).Blob!.Data!;

    /// <summary>Sends a command that didn't run on the player's device.</summary>
    private protected Task Send(IGameState game, Command command) => _device.Environment.GetGameFeature(_device.LocalProgress)
        .ExecuteCommand(game.Context.Player.PackCommandBatch(Number(game, command)));

    private protected async Task Refuses(IGameState game, Command command, string reason)
    {
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(() => Send(game, command));
        Assert.EndsWith(reason, error.Message);
    }

    private protected static IEnumerable<Command> Number(IGameState game, params Command[] commands)
    {
        var area = game.Context.Player.GameArea;
        // Continues the game's own numbering: after number 7, two commands get 8 and 9, both with
        // the current game time. The commands are changed only when the result is enumerated.
        return commands.Select((command, i) =>
        {
            (command.SequenceNumber, command.GameAreaTime) = (area.LastSequenceNumber + 1 + i, area.CurrentTime);
            return command;
        });
    }
}
