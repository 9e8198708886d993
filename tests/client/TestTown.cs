using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Numerics;
using Game.App;
using Game.Gameboard;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.GameArea;
using Shared.Platform.Service;

namespace ClientTests;

/// <summary>
/// The whole game without a window: the client, its server and a player whose clock and mouse the test moves.
/// What is on the disk outlives <see cref="Restart"/>, as it does when the program is closed.
/// </summary>
public sealed class TestTown : IServiceConfig, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-town-").FullName;
    private readonly GameServer _server;
    private readonly ScriptedInput _hand = new();
    private DateTimeOffset _now = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    public TestTown()
    {
        var options = new ServerOptions(Path.Combine(_folder, "server"), Path.Combine(ContentFolder.Path, "design.package"));
        _server = Task.Run(() => GameServer.Start(options, TimeProvider.System)).Result;
        Start();
    }

    public World World { get; private set; }
    public GameManager Game { get; private set; }
    public GameAreaState Area => Game.Context.Player.GameArea;
    public GameAreaObject View => Game.GameAreaObject!;

    /// <summary>Closes the program and starts it again.</summary>
    public void Restart()
    {
        _now = World.Clock.GetUtcNow();
        World.Dispose();
        Start();
    }

    public void Run(double seconds = 0, double minutes = 0) => World.Run(seconds + minutes * 60);

    /// <summary>Runs the game until something is so. The server answers in its own time, so this may take a moment of yours.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < TimeSpan.FromSeconds(20), "This never happens.");
            World.Step(1 / 60f);
        }
    }

    /// <summary>Clicks on a place of the town, or on what stands there.</summary>
    public void Click(Vector3 place)
    {
        var point = Camera.Main(World)!.WorldToScreen(place);
        _hand.Pointer = new(point.X, point.Y);
        World.Step(1 / 60f);
        _hand.Press();
        World.Step(1 / 60f);
        _hand.Release();
        World.Step(1 / 60f);
    }

    public void Dispose()
    {
        World.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    IEnumerator<int> IServiceConfig.ReconnectPolicy { get; } = new RetryPolicy(1000, 10, 1000);
    Task<EndPoint> Shared.Platform.Network.IServiceDiscovery.DiscoverEndpoint() => Task.FromResult(_server.EndPoint);

    [MemberNotNull(nameof(World), nameof(Game))]
    private void Start()
    {
        Bootstrap.Server = this;
        World = new World(_now)
        {
            Application = new() { DataFolder = _folder, Version = "1.0.0" },
            Preferences = new Preferences(Path.Combine(_folder, "preferences.json")),
            Report = e => throw new InvalidOperationException("A hook failed.", e),
        };
        World.Input.Source = _hand;
        World.Scenes.Source = new SceneLoader(World, typeof(Bootstrap).Assembly);
        World.Scenes.Load(MainState.BootstrapScene);
        Until(() => GameManager.Instance?.GameAreaObject is not null);
        Game = GameManager.Instance;
    }
}
