using System.Collections.Concurrent;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Numerics;
using Game.App;
using Game.Gameboard;
using Game.Gameboard.Cats;
using Game.Managers;
using Game.UI;
using Game.Utility;
using Moxa.Content.Playing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Sound;
using Moxa.Engine.Storage;
using Moxa.Engine.Ui;
using Moxa.Server;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.WorldMap;
using Shared.Platform.Logger;
using SceneLoader = Moxa.Engine.Loading.SceneLoader;

namespace ClientTests;

/// <summary>
/// The whole game without a window: the client, its server and a player whose clock and mouse the test moves.
/// What is on the disk outlives <see cref="Restart"/> and <see cref="Kill"/>, as it does when the program ends.
/// </summary>
public sealed class TestTown : ILogPrinter, IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-town-").FullName;
    private readonly ScriptedInput _hand = new();
    private readonly Func<EndPoint, EndPoint> _line;
    private GameServer _server;
    private DateTimeOffset _now = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    /// <param name="line">Puts something between the client and its server: gets the server's address and gives back the one to call.</param>
    /// <param name="days">Takes the town of a player who has played for so many days; else the game is new.</param>
    public TestTown(Func<EndPoint, EndPoint>? line = null, int days = 0)
    {
        _line = line ?? (server => server);
        Options = new(Path.Combine(_folder, "server"), Path.Combine(ContentFolder.Path, "design.package"));
        if (days > 0) SavedTown.Make(Moxa.Content.Contents.Read(ContentFolder.Path), Options.PackageFile, _folder, days, _now.UtcDateTime);
        try { Start(); }
        catch
        {
            Dispose();          // The next test wants a game manager of its own.
            throw;
        }
    }

    /// <summary>How the server is run from its next start on.</summary>
    public ServerOptions Options { get; set; }

    /// <summary>Of the program, from its next start on.</summary>
    public string Version { get; set; } = "1.0.0";

    public World World { get; private set; }
    public GameManager Game { get; private set; }
    public GameAreaState Area => Game.Context.Player.GameArea;
    public GameAreaObject View => Game.GameAreaObject;

    /// <summary>What went wrong and was only logged. Where a test expects nothing of the kind, it ends the test.</summary>
    public ConcurrentQueue<Exception> Errors { get; } = [];
    public bool ExpectsErrors { get; set; }

    /// <summary>The player has agreed to play, and isn't asked at the next start.</summary>
    public bool HasConsent { get; set; } = true;

    private static bool CanPlay => GameManager.Instance?.GameAreaObject is not null;
    private string PreferencesFile => Path.Combine(_folder, "preferences.json");

    /// <summary>Closes the program, its server with it, and starts it again some time later.</summary>
    public void Restart(TimeSpan later = default)
    {
        End();
        _now = World.Clock.GetUtcNow() + later;
        Start();
    }

    /// <summary>Ends the program without a word and starts it again: it finds what was on the disk at that moment.</summary>
    public void Kill(TimeSpan later = default)
    {
        // The game writes in the background: here a minute passes in no time, so the disk gets its moment.
        Until(() => File.ReadAllText(PreferencesFile).Contains(World.Preferences.Get("State"), StringComparison.Ordinal));
        var preferences = File.ReadAllBytes(PreferencesFile);
        End();
        File.WriteAllBytes(PreferencesFile, preferences);
        _now = World.Clock.GetUtcNow() + later;
        Start();
    }

    /// <summary>Does something after which the client begins anew inside the same program, and waits until the player can play again.</summary>
    public void BeginAnew(Action how)
    {
        var old = Bootstrap.App;
        how();
        Until(() => Bootstrap.App != old && CanPlay);
        Game = GameManager.Instance;
    }

    public void Run(double seconds = 0, double minutes = 0)
    {
        World.Run(seconds + minutes * 60);
        CheckErrors();
    }

    /// <summary>Runs the game until something is so. Sockets and disks have a time of their own, so this may take a moment of yours.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < TimeSpan.FromSeconds(30), "This never happens.");
            World.Step(Frame);
            CheckErrors();
        }
    }

    /// <summary>What sounds at this moment.</summary>
    public IEnumerable<AudioClip?> Playing()
    {
        foreach (var source in World.Active<AudioSource>()) if (source.IsPlaying) yield return source.Clip;
    }

    /// <summary>Clicks on a place of the town, or on what stands there.</summary>
    /// <param name="hold">Seconds until the mouse lets go.</param>
    public void Click(Vector3 place, double hold = 0)
    {
        var point = Camera.Main(World)!.WorldToScreen(place);
        ClickPixel(new(point.X, point.Y), hold);
    }

    /// <summary>Clicks twice on the same point of the screen, whatever moves there meanwhile.</summary>
    public void DoubleClick(Vector3 place)
    {
        Click(place);
        World.Run(0.15);
        ClickPixel(_hand.Pointer);
    }

    /// <summary>Clicks on an object of a screen by its name.</summary>
    public void Click(string name)
    {
        var rect = World.Find(name)?.Transform as RectTransform ?? throw new ArgumentException($"There is no {name} on any screen.");
        ClickPixel(rect.GetCenterOfRectTransformInScreenSpace());
    }

    /// <summary>Presses the mouse at one place of the town, moves it and lets go at another.</summary>
    public void Drag(Vector3 from, Vector3 to)
    {
        var camera = Camera.Main(World)!;
        var (start, end) = (camera.WorldToScreen(from), camera.WorldToScreen(to));
        _hand.Pointer = new(start.X, start.Y);
        World.Step(Frame);
        _hand.Press();
        for (var part = 0f; part <= 1; part += 0.1f)
        {
            _hand.Pointer = Vector2.Lerp(new(start.X, start.Y), new(end.X, end.Y), part);
            World.Step(Frame);
        }
        _hand.Pointer = new(end.X, end.Y);
        World.Step(Frame);
        _hand.Release();
        World.Step(Frame);
    }

    public void Press(Key key)
    {
        _hand.Press(key);
        World.Step(Frame);
        _hand.Release(key);
        World.Step(Frame);
    }

    /// <summary>
    /// Does what a new player's first minute is for, command by command: picks up the name tags that lie about, builds the first house,
    /// and calls the cat whose name it is.
    /// </summary>
    public CatObject CallLucky()
    {
        foreach (var gift in Area.Area.AreaRewards.ToList()) Do(new AreaReward.Collect(gift.Id));
        var lucky = Area.Config.Cats.First(cat => cat.Name == "CatLucky");
        Do(new Building.Purchase(lucky.House, new(new(26, 22), GridRotation.Rotate0)));
        var house = Area.Buildings.GetHouseForCat(lucky)!;
        View.AddBuilding(house);
        Until(() => house.State.IsConstructionCompleted);
        Do(new BuildingState.Finish(house));
        return View.GetCat(Do(new Cat.Summon(lucky, house)).Cat.Id)!;
    }

    /// <summary>Asks the rules for something that they have to allow.</summary>
    public T Do<T>(T command) where T : Command => Game.StateProcessor.Update(command) ?? throw new InvalidOperationException($"The rules refuse {command}.");

    public void Dispose()
    {
        End();
        Directory.Delete(_folder, recursive: true);
    }

    void ILogPrinter.Info(string module, string message) { }
    void ILogPrinter.Error(Exception? exception) => Errors.Enqueue(exception!);

    private void ClickPixel(Vector2 pixel, double hold = 0)
    {
        _hand.Pointer = pixel;
        World.Step(Frame);
        _hand.Press();
        World.Step(Frame);
        World.Run(hold);
        _hand.Release();
        World.Step(Frame);
    }

    private void CheckErrors()
    {
        if (!ExpectsErrors && !Errors.IsEmpty) throw new AggregateException("Something went wrong.", Errors);
    }

    private void End()
    {
        World.Dispose();
        _server.Dispose();
    }

    /// <summary>Returns when the player can play, or has to read why not.</summary>
    [MemberNotNull(nameof(World), nameof(Game), nameof(_server))]
    private void Start()
    {
        _server = Task.Run(() => GameServer.Start(Options, new TownTime(this))).Result;
        World = new World(_now)
        {
            Application = new() { DataFolder = _folder, Version = Version },
            Preferences = new Preferences(PreferencesFile),
            Report = e => throw new InvalidOperationException("A hook failed.", e),
        };
        if (HasConsent) World.Preferences.Set(LoadingScreen.GdprSaveKey, 1);
        World.Input.Source = _hand;
        Bootstrap.Server = new KnownServer(Task.FromResult(_line(_server.EndPoint)));
        World.Scenes.Source = new SceneLoader(World, typeof(Bootstrap).Assembly);
        Bootstrap.Start(World);
        Log.InstallPrinter(this);       // Beside the client's own.
        World.Step(Frame);
        Until(() => CanPlay || World.Find(nameof(MessageBox)) is not null);
        Game = GameManager.Instance;
    }

    /// <summary>The server's date is the client's; only its patience is real.</summary>
    private sealed class TownTime(TestTown town) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => town.World?.Clock.GetUtcNow() ?? town._now;
    }
}
