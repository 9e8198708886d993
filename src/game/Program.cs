using System.Net;
using System.Runtime.InteropServices;
using Game.App;
using Game.Integrations.Accounts;
using Game.Store;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Server;
using Shared.App;
using Shared.Platform.Logger;
using Util;
using FpsMonitor = Game.Managers.FpsMonitor;

namespace Moxa;

public static class Program
{
    private static readonly string[] _firstSprites = ["ui/sprites.png", "textures/Title.png"];
    private static readonly TimeSpan _longestClosing = TimeSpan.FromSeconds(10);

    public static int Main(string[] args)
    {
        ErrorOutput.UseParentConsole();
        return StartOptions.Invoke(args, options => Play(options, (window, world) => window.Show(world, options.Frames, options.Picture)));
    }

    /// <summary>Creates server, window and world, starts the client, and disposes of all when <paramref name="play"/> returns.</summary>
    public static void Play(StartOptions options, Action<GameWindow, World> play)
    {
        Log.InstallPrinter(new ConsolePrinter());       // Logs until the client installs its own printer.
        ContentFolder.Require("shaders/shaders.json", "design.package");
        var playsAlone = options.Server is null && Environment == AppEnvironmentName.Offline;
        var application = options.Data is { } folder ? new DesktopApplication { DataFolder = Path.GetFullPath(folder) } : new();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);     // The terminal was closed, or the user logs off.
        using var alone = FolderLock.Take(application.DataFolder);
        SavedFiles.Check(application.DataFolder, PreferencesFile(options));
        JitProfile.Start(application.DataFolder);

        // Only a server inside the game can ask the practice store what was paid, and check the accounts of this computer.
        var store = playsAlone ? new PracticeStore(application.DataFolder) : null;
        var accounts = playsAlone ? new LocalAccounts(application.DataFolder) : null;
        using var ownServer = playsAlone ? new LocalServer(application.DataFolder, store!, accounts!) : null;
        store?.CountGranted = ownServer!.CountGranted;

        // While the window opens, the server starts in the background.
        using var window = options.Size is var (width, height)
            ? new GameWindow("Moxa", width, height, _firstSprites)
            : new("Moxa", _firstSprites);
        var preferencesFile = Path.Combine(application.DataFolder, PreferencesFile(options));
        using var world = new World { Application = application, Preferences = new(preferencesFile) };
        world.Scenes.Source = new SceneLoader(world, typeof(Bootstrap).Assembly);
        // With the option --picture, keep the full quality even on a slow machine: the picture only takes longer.
        FpsMonitor.UserForcedHighQualityGraphics = options.Picture is not null;

        ownServer?.RecoverTown(world.Preferences);
        if (ownServer is not null) Bootstrap.Server = new KnownServer(ownServer.FindEndPoint());
        else if (options.Server is { } address) Bootstrap.Server = new KnownServer(Task.FromResult(address));
        (Bootstrap.Store, Bootstrap.Accounts) = (store, accounts);
        Bootstrap.Start(world);
        play(window, world);

        // Closes the game as a click on the window's close button does. The signal ends the program
        // when this method returns, so the method waits.
        void End(PosixSignalContext signal)
        {
            application.Quit();
            Thread.Sleep(_longestClosing);
        }
    }

    /// <summary>Each server has its own file: no server may get the id and the keys of a town on another.</summary>
    private static string PreferencesFile(StartOptions options) => options.Server switch
    {
        null when Environment == AppEnvironmentName.Offline => "preferences.json",
        null => $"preferences-{Environment}.json",
        DnsEndPoint named => $"preferences-{Uri.EscapeDataString($"{named.Host}:{named.Port}")}.json",
        var address => $"preferences-{Uri.EscapeDataString($"{address}")}.json",
    };

    /// <summary>
    /// Offline, unless the variable APPLICATION_ENV says otherwise. Other programs use that variable, too, so it may contain anything.
    /// </summary>
    private static AppEnvironmentName Environment
    {
        get
        {
            if (System.Environment.GetEnvironmentVariable("APPLICATION_ENV") is not { Length: > 0 } name) return AppEnvironmentName.Offline;
            var isKnown = Enum.TryParse<AppEnvironmentName>(name, ignoreCase: true, out var named);
            return isKnown && (named == AppEnvironmentName.Offline || AppConfig.HasServers) ? named : throw new NoServerException(name);
        }
    }
}

public sealed class NoServerException(string environment)
    : Exception($"APPLICATION_ENV is '{environment}', and no server is known for that. Start the game without this variable, or name one with --server.");
