using System.Diagnostics;
using System.Net;
using Game.Protobuf;
using Shared.Game;
using Shared.Tutorial;

namespace ServerTests;

/// <summary>Many players on a server that is killed in the middle of its work.</summary>
public sealed class LoadAndKillTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-load-").FullName;
    private readonly Clock _time = new();
    private Process? _server;
    private volatile EndPoint _endPoint = new IPEndPoint(IPAddress.Loopback, 1);

    public void Dispose()
    {
        Kill();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public Task What_the_server_has_confirmed_survives_its_sudden_end() => PlayAndKill(players: 20, TimeSpan.FromSeconds(1));

    /// <summary>Run it with ./load-and-kill, beside this file.</summary>
    [Fact(Explicit = true)]
    public Task Two_hundred_players_for_a_minute() => PlayAndKill(players: 200, TimeSpan.FromMinutes(1));

    private async Task PlayAndKill(int players, TimeSpan length)
    {
        await StartServer();
        var devices = Enumerable.Range(0, players).Select(i => new TestDevice(_time, () => _endPoint, $"player-{i}")).ToArray();
        var games = await Task.WhenAll(devices.Select(device => device.Start()));

        var end = Stopwatch.GetTimestamp() + (long)(length.TotalSeconds * Stopwatch.Frequency);
        var played = await Task.WhenAll(games.Select(game => Task.Run(() => Play(game, end))).Append(Task.Run(async () =>
        {
            await Task.Delay(length * 0.9);
            Kill();
            return 0;
        })));
        var unconfirmed = games.Sum(game => game.Context.GetPendingCommands().Length);
        Assert.True(played.Sum() > 2 * unconfirmed, $"Of {played.Sum()} commands the server confirmed all but {unconfirmed}.");

        // First what it remembers by itself, then what the devices still have to tell it.
        await StartServer();
        for (var i = 0; i < players; i++) await Compare(devices[i], games[i], played[i] - games[i].Context.GetPendingCommands().Length);
        await Task.WhenAll(games.Select(game => game.Sync()));
        for (var i = 0; i < players; i++) await Compare(devices[i], games[i], played[i]);
        foreach (var device in devices) device.Dispose();
        TestContext.Current.TestOutputHelper?.WriteLine($"{played.Sum()} commands, {unconfirmed} of them unconfirmed when the server was killed.");
    }

    private static async Task<int> Play(IGameStateProcessor game, long end)
    {
        var count = 0;
        for (; Stopwatch.GetTimestamp() < end; await game.Sync())
        {
            for (var i = 0; i < 5; i++) Assert.NotNull(game.Update(new ViewState.Mark($"step {count++}")));
        }
        return count;
    }

    /// <summary>Every confirmed step is there, and none was run twice.</summary>
    private static async Task Compare(TestDevice device, IGameState game, int confirmed)
    {
        var state = await device.Environment.GetGameFeature(device.LocalProgress).FetchState();
        var view = new Shared.Player.PlayerContext(game.Context.Models, state.Blob, null, default).Player.GameArea.View;
        for (var i = 0; i < confirmed; i++) Assert.True(view.IsMarked($"step {i}"), $"Step {i} of {confirmed} is lost.");
        Assert.DoesNotContain("\"Count\":2", ProtoSerializer.Instance.SerializeAsJson(view));
    }

    private async Task StartServer()
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "MoxaServer.exe" : "MoxaServer");
        _server = Process.Start(new ProcessStartInfo(program, ["--data", _folder, "--address", "127.0.0.1:0"]) { RedirectStandardOutput = true })!;
        var line = await _server.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken);
        _endPoint = IPEndPoint.Parse(line!["Serving on ".Length..]);
    }

    private void Kill()
    {
        _server?.Kill();
        _server?.WaitForExit();
        _server?.Dispose();
        _server = null;
    }
}
