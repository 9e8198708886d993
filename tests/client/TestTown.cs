using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Net;
using Game.App;
using Game.Gameboard;
using Game.Integrations.Accounts;
using Game.Managers;
using Game.Store;
using Game.UI;
using Game.UI.Dialogs;
using Moxa.Content.Playing;
using Moxa.Engine;
using Moxa.Engine.Sound;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.Platform.Logger;
using SceneLoader = Moxa.Engine.Loading.SceneLoader;

namespace ClientTests;

/// <summary>
/// The whole game without a window: the client, its server and a player whose clock and mouse the test moves. What is on the disk outlives
/// <see cref="Restart"/> and <see cref="Kill"/>, as it does when the program ends. The random numbers are seeded and the frames wait for
/// the server, so a test plays the same game in every run.
/// </summary>
public sealed partial class TestTown : ILogPrinter, IDisposable
{
    private const float Frame = 1 / 60f;

    /// <summary>The longest time to wait, counted in frames so that it doesn't depend on how busy the machine is.</summary>
    private const int Patience = 30_000;

    private readonly string _folder;
    private readonly Func<EndPoint, EndPoint>? _line;
    private readonly Random _seeds;
    private readonly bool _hasStore;
    private GameServer _server;
    private DateTimeOffset _now = FirstStart;

    /// <param name="line">
    /// Can put a relay between client and server: gets the server's address, and returns the address to which the client should connect.
    /// </param>
    /// <param name="days">For how many days the town has been played; 0 for a new game.</param>
    /// <param name="story">Whether the tutorial runs. A new game then begins with the question for the player's consent.</param>
    /// <param name="hasStore">Whether packs are for sale. From level 10 on, the store's first answer may open a popup.</param>
    /// <param name="seed">
    /// The seed of the client's random numbers. By default it is 0, or <c>MOXA_SEED</c>: no test may depend on it.
    /// </param>
    /// <param name="folder">A folder with a town that was saved at <see cref="FirstStart"/>. The folder is deleted at the end.</param>
    public TestTown(
        Func<EndPoint, EndPoint>? line = null, int days = 0, bool story = false, bool hasStore = false, int? seed = null,
        string? folder = null)
    {
        _folder = folder ?? Directory.CreateTempSubdirectory("moxa-town-").FullName;
        (HasStory, HasConsent) = (story, !story || days > 0);
        _hasStore = hasStore;
        _line = line;
        _seeds = new(seed ?? DefaultSeed);
        Options = new(Path.Combine(_folder, "server"), Path.Combine(ContentFolder.Path, "design.package"));
        if (days > 0) SavedTown.Make(Moxa.Content.Contents.Read(ContentFolder.Path), Options.PackageFile, _folder, days, _now.UtcDateTime);
        try { Start(); }
        catch
        {
            Dispose();          // The next test creates a game manager of its own.
            throw;
        }
    }

    public static int DefaultSeed { get; } =
        int.Parse(Environment.GetEnvironmentVariable("MOXA_SEED") ?? "0", CultureInfo.InvariantCulture);

    /// <summary>How long the server's answers take, on the game's clock. They never come before the next frame.</summary>
    public TimeSpan Latency { get; set; }
    public static DateTimeOffset FirstStart { get; } = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    /// <summary>The server's options, from its next start on.</summary>
    public ServerOptions Options { get; set; }

    /// <summary>The program's version, from its next start on.</summary>
    public string Version { get; set; } = "1.0.0";

    /// <summary>Called at every start from the next one on, after the server has started and before the client does.</summary>
    public Action<GameServer, Preferences>? BeforeStart { get; set; }

    public string Folder => _folder;
    public World World { get; private set; }
    public GameManager Game { get; private set; }
    public GameAreaState Area => Game.Context.Player.GameArea;
    public GameAreaObject View => Game.GameAreaObject;

    /// <summary>The logged errors. They fail a test that doesn't expect any.</summary>
    public ConcurrentQueue<Exception> Errors { get; } = [];
    public bool ExpectsErrors { get; set; }

    /// <summary>Selects errors that don't matter in this test. They aren't kept.</summary>
    public Func<Exception, bool>? IsHarmless { get; set; }

    /// <summary>Whether the player has given their consent, so that the next start doesn't ask for it.</summary>
    public bool HasConsent { get; set; }

    /// <summary>Whether the tutorial runs, from the next start on.</summary>
    public bool HasStory { get; set; }

    private static bool CanPlay => GameManager.Instance?.GameAreaObject is not null;
    private string PreferencesFile => Path.Combine(_folder, "preferences.json");

    /// <summary>Closes the program, its server with it, and starts it again some time later.</summary>
    /// <param name="meanwhile">What happens to the files while nothing runs.</param>
    public void Restart(TimeSpan later = default, Action? meanwhile = null)
    {
        End();
        meanwhile?.Invoke();
        _now = World.Clock.GetUtcNow() + later;
        Start();
    }

    /// <summary>Kills the program and starts it again, with the files as they were at that moment.</summary>
    public void Kill(TimeSpan later = default)
    {
        // The game saves in the background, and simulated time is faster than the disk. Wait until the file is complete.
        Until(() => File.ReadAllText(PreferencesFile).Contains(World.Preferences.Get("State"), StringComparison.Ordinal));
        var preferences = File.ReadAllBytes(PreferencesFile);
        End();
        File.WriteAllBytes(PreferencesFile, preferences);
        _now = World.Clock.GetUtcNow() + later;
        Start();
    }

    /// <summary>Calls an action that reloads the client, and waits until the player can play again.</summary>
    public void BeginAnew(Action how)
    {
        var (old, oldScene) = (Bootstrap.App, World.Scenes.Find(MainState.BootstrapScene));
        how();
        Until(() => World.Scenes.All.Any(scene => scene.Name == MainState.BootstrapScene && scene != oldScene));
        Log.InstallPrinter(this);       // The new run has replaced all printers by its own.
        Until(() => Bootstrap.App != old && CanPlay);
        Game = GameManager.Instance;
    }

    public void Run(double seconds = 0, double minutes = 0)
    {
        World.Run(seconds + minutes * 60);
        CheckErrors();
    }

    /// <summary>Runs frames until a condition holds. Only writing files and the server's notifications depend on real time.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < Patience, "This never happens.");
            Thread.Sleep(1);
            World.Step(Frame);
            CheckErrors();
        }
    }

    /// <summary>The clips that are playing.</summary>
    public IEnumerable<AudioClip?> Playing()
    {
        foreach (var source in World.Active<AudioSource>()) if (source.IsPlaying) yield return source.Clip;
    }

    /// <summary>Sends a command that must not be refused.</summary>
    public T Do<T>(T command) where T : Command =>
        Game.StateProcessor.Update(command) ?? throw new InvalidOperationException($"The rules refuse {command}.");

    public void Dispose()
    {
        End();
        Directory.Delete(_folder, recursive: true);
    }

    void ILogPrinter.Info(string module, string message) { }

    void ILogPrinter.Error(Exception? exception)
    {
        if (IsHarmless?.Invoke(exception!) != true) Errors.Enqueue(exception!);
    }

    private void CheckErrors()
    {
        if (!ExpectsErrors && !Errors.IsEmpty) throw new AggregateException("Something went wrong.", Errors);
    }

    /// <summary>Holds the current frame until the other thread's work is done, so that no game time passes meanwhile.</summary>
    private async Task HoldFrameFor(Task work)
    {
        Assert.True(Task.WaitAny([work], TimeSpan.FromMinutes(2)) == 0, "The answer never comes.");
        await Task.Yield();
        await Task.Delay(Latency, World.Clock);
    }

    private void End()
    {
        World.Dispose();
        _server.Dispose();
    }

    /// <summary>Returns when the town has loaded, or when a message says why it can't.</summary>
    [MemberNotNull(nameof(World), nameof(Game), nameof(_server))]
    private void Start()
    {
        var store = _hasStore ? new PracticeStore(_folder) : null;
        var accounts = new LocalAccounts(_folder);
        (Bootstrap.Store, Bootstrap.Accounts) = (store, accounts);
        _server = Task.Run(() => GameServer.Start(Options with { Payments = store, SignIn = accounts }, new TownTime(this))).Result;
        store?.CountGranted = _server.CountGranted;
        World = new World(_now, seed: _seeds.Next())
        {
            Application = new TestApplication { DataFolder = _folder, Version = Version },
            Preferences = new Preferences(PreferencesFile),
            Report = e => throw new InvalidOperationException("A hook failed.", e),
        };
        World.Queue.Pace = HoldFrameFor;
        BeforeStart?.Invoke(_server, World.Preferences);
        if (HasConsent) World.Preferences.Set(LoadingScreen.GdprSaveKey, 1);
        World.Preferences.Set(GameManager.SkipTutorialKey, HasStory ? 0 : 1);
        World.Input.Source = _hand;
        Bootstrap.Server = new KnownServer(Task.FromResult(_line?.Invoke(_server.EndPoint) ?? _server.EndPoint));
        World.Scenes.Source = new SceneLoader(World, typeof(Bootstrap).Assembly);
        Bootstrap.Start(World);
        Log.InstallPrinter(this);       // In addition to the client's own printers.
        World.Step(Frame);
        Until(() => CanPlay || World.Find(nameof(MessageBox)) is not null);
        Game = GameManager.Instance;
    }

    /// <summary>The server has the client's date, but its timeouts use real time.</summary>
    private sealed class TownTime(TestTown town) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => town.World?.Clock.GetUtcNow() ?? town._now;
    }
}
