/*
 * Starts the host program as a process of its own, lets many simulated players send it steps,
 * kills it while they play and checks what a second process on the same data folder still knows.
 * PlayAndKill directs this: each player runs Play as a task until _killed is set, and Compare then
 * looks at every stored game twice, before and after the devices sync again. StartServer has to
 * finish before a device needs _endPoint, and runs again after Kill.
 */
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
    private volatile bool _killed;
    private int _confirmed;
    /// <summary>
    /// Devices get a delegate that reads this field, not its value, so after the restart they find
    /// the new port by themselves.
    /// </summary>
    private volatile EndPoint _endPoint = new IPEndPoint(IPAddress.Loopback, 1);

    public void Dispose()
    {
        Kill();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public Task What_the_server_has_confirmed_survives_its_sudden_end() => PlayAndKill(players: 20, TimeSpan.FromSeconds(0.5));

    /// <summary>Run it with ./load-and-kill, beside this file.</summary>
    [Fact(Explicit = true)]
    public Task Two_hundred_players_for_a_minute() => PlayAndKill(players: 200, TimeSpan.FromMinutes(1));

    private async Task PlayAndKill(int players, TimeSpan length)
    {
        await StartServer();
        var devices = Enumerable.Range(0, players).Select(i => new TestDevice(_time, () => _endPoint, $"player-{i}")).ToArray();
        var games = await Task.WhenAll(devices.Select(device => device.Start()));

        var playing = games.Select(game => Task.Run(() => Play(game))).ToArray();
        // The target below is a sum over the players, 200 steps for 20 of them, so a single player
        // may have made fewer than ten.
        await Task.Delay(length);
        while (_confirmed < 10 * players) await Task.Delay(10);         // A busy machine takes longer.
        // The process dies before the flag is set, so players are caught in the middle of their
        // rounds. With the flag first they could all finish in peace, and nothing would be left
        // unconfirmed.
        Kill();
        _killed = true;
        var played = await Task.WhenAll(playing);
        // Has to be counted before the devices sync again below, which sends these commands.
        var unconfirmed = games.Sum(game => game.Context.GetPendingCommands().Length);

        // Compare first what the server has stored, and then the result after the devices have sent their commands again.
        await StartServer();
        // Steps made minus steps pending are the confirmed ones: with 35 made and 5 pending, steps
        // 0 to 29 must be there.
        for (var i = 0; i < players; i++) await Compare(devices[i], games[i], played[i] - games[i].Context.GetPendingCommands().Length);
        await Task.WhenAll(games.Select(game => game.Sync()));
        for (var i = 0; i < players; i++) await Compare(devices[i], games[i], played[i]);
        foreach (var device in devices) device.Dispose();
        TestContext.Current.TestOutputHelper?.WriteLine(
            $"{played.Sum()} commands, {unconfirmed} of them unconfirmed when the server was killed.");
    }

    /// <returns>How many steps the player has made.</returns>
    private async Task<int> Play(IGameStateProcessor game)
    {
        // The counter grows only when the loop goes on, so the round that ends it is missing there
        // but is part of the returned count.
        for (var count = 0; ; Interlocked.Add(ref _confirmed, 5))
        {
            for (var i = 0; i < 5; i++) Assert.NotNull(game.Update(new ViewState.Mark($"step {count++}")));
            await game.Sync();
            if (_killed) return count;
        }
    }

    /// <summary>Checks that the server has every confirmed step, and has run none twice.</summary>
    private static async Task Compare(TestDevice device, IGameState game, int confirmed)
    {
        // Reads the state from the server, because the device's own game would show its steps even
        // if the server had lost them.
        var state = await device.Environment.GetGameFeature(device.LocalProgress).FetchState();
        var view = new Shared.Player.PlayerContext(game.Context.Models, state.Blob, null, default).Player.GameArea.View;
        for (var i = 0; i < confirmed; i++) Assert.True(view.IsMarked($"step {i}"), $"Step {i} of {confirmed} is lost.");
        Assert.DoesNotContain("\"Count\":2", ProtoSerializer.Instance.SerializeAsJson(view));
    }

    private async Task StartServer()
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "MoxaHost.exe" : "MoxaHost");
        _server = Process.Start(new ProcessStartInfo(program, ["--data", _folder, "--address", "127.0.0.1:0"]) { RedirectStandardOutput = true })!;
        var line = await _server.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken);
        _endPoint = IPEndPoint.Parse(line!["Serving on ".Length..]);
    }

    private void Kill()
    {
        // Killing only asks for the end. The wait makes sure that the process has let go of the
        // data folder before it is used again or deleted. The field becomes null, so Dispose can
        // call this after a test has done so.
        _server?.Kill();
        _server?.WaitForExit();
        _server?.Dispose();
        _server = null;
    }
}
