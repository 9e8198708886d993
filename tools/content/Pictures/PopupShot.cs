/*
 * Runs a server and the game in one process, opens one sample popup and saves a frame of it. Take
 * prepares a temporary folder with a played town, StartGame brings the game as far as that town,
 * and Show opens the popup and clicks through it. The samples reach the game through
 * GameManager.Instance, so none may be opened before StartGame is done. All waiting goes through
 * RunUntil, which steps the world itself.
 */
using System.Diagnostics;
using Game.App;
using Game.Integrations.Accounts;
using Game.Localization;
using Game.Managers;
using Game.UI;
using Moxa.Content.Playing;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Storage;
using Moxa.Engine.Ui;
using Moxa.Server;
using Shared.Platform.Logger;
using SceneLoader = Moxa.Engine.Loading.SceneLoader;

namespace Moxa.Content.Pictures;

/// <summary>Photographs a popup that is filled with its sample, in the whole game over a played town.</summary>
internal static class PopupShot
{
    private const int FramesPerSecond = 30;
    /// <summary>
    /// Counts real time and starts anew with each wait, so the town, the popups at the start and
    /// the sample get 40 seconds each.
    /// </summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(40);

    /// <summary>
    /// The folder holds the server's data, the preferences and the accounts of this one picture.
    /// The work is in a method of its own so that window and server are disposed before the folder
    /// is deleted, also after an exception.
    /// </summary>
    public static void Take(PopupSample sample, string picture, ShotOptions options)
    {
        var folder = Directory.CreateTempSubdirectory("moxa-shot-").FullName;
        try { Take(sample, picture, options, folder); }
        finally { Directory.Delete(folder, recursive: true); }
    }

    private static void Take(PopupSample sample, string picture, ShotOptions options, string folder)
    {
        var package = Path.Combine(ContentFolder.Path, "design.package");
        // Only a missing option falls back to the sample's days. An explicit 0 stays 0 and skips
        // the making of a town.
        var days = options.Days ?? sample.Days;
        if (days > 0) SavedTown.Make(Contents.Read(ContentFolder.Path), package, folder, days, DateTime.UtcNow);
        // The samples of the weekend event need a debug command, which skips ahead to Saturday.
        var serverOptions = new ServerOptions(Path.Combine(folder, "server"), package) { AllowDebugCommands = true };
        using var server = GameServer.Start(serverOptions, TimeProvider.System).Result;
        using var window = new GameWindow(sample.Name, options.Width, options.Height);
        using var world = new World(DateTimeOffset.UtcNow)
        {
            Application = new PictureApplication { DataFolder = folder, Version = "1.0.0" },
            Preferences = new Preferences(Path.Combine(folder, "preferences.json")),
        };
        window.Lend(world);
        StartGame(world, server);
        LocalizationManager.Instance.SetLocalization(options.Language);
        Show(world, sample, options);
        // The first frame hands the world the real mouse, which must not hover over anything in the picture.
        window.Show(world, frames: 1);
        world.Input.Source = new ScriptedInput { HasPointer = false };
        // Only this second frame is saved, after the pointer is gone.
        window.Show(world, frames: 1, picture);
    }

    private static void StartGame(World world, GameServer server)
    {
        world.Preferences.Set(LoadingScreen.GdprSaveKey, 1);
        world.Preferences.Set(GameManager.SkipTutorialKey, 1);
        world.Scenes.Source = new SceneLoader(world, typeof(Bootstrap).Assembly);
        FpsMonitor.UserForcedHighQualityGraphics = true;
        Bootstrap.Server = new KnownServer(Task.FromResult(server.EndPoint));
        Bootstrap.Accounts = new LocalAccounts(world.Application.DataFolder);
        Bootstrap.Start(world);
        Log.ClearPrinters();
        Log.InstallPrinter(new Complaints());
        RunUntil(world, () => GameManager.Instance?.GameAreaObject is not null && world.Active<LoadingScreen>().Count == 0, "the town");
        // MakeRoom closes popups as a side effect of being asked, which works because RunUntil
        // asks once before each frame.
        RunUntil(world, PopupSample.MakeRoom, "the end of the popups that open at the start");
    }

    private static void Show(World world, PopupSample sample, ShotOptions options)
    {
        var opening = sample.Open();
        // Waits for the popup and not for the task, since some samples return a finished task
        // before their popup is there. A sample that opens nothing ends in a ShotException.
        RunUntil(world, () => opening.IsFaulted || sample.FindShown() is not null, sample.Popup.Name);
        // Throws the sample's own exception, not one wrapped in an AggregateException.
        if (opening.IsFaulted) opening.GetAwaiter().GetResult();
        world.Run(options.Seconds, FramesPerSecond);
        foreach (var name in options.Clicks)
        {
            // Looks for the popup again at each click, because the click before may have closed or
            // replaced it. A button in the popup wins over one of the same name elsewhere in the
            // world.
            var button = sample.FindShown()?.Object.AllInChildren<Button>().Find(button => button.Object.Name == name);
            (button ?? world.Find(name)?.InChildren<Button>() ?? throw new ShotException($"There is no button {name}.")).Click();
            world.Run(options.Seconds, FramesPerSecond);
        }
    }

    // Sleeps between the frames, because sockets and disks need real time.
    private static void RunUntil(World world, Func<bool> isSo, string awaited)
    {
        // The condition is tested before the first step, so one that already holds costs no frame.
        // Each step advances the game by 1/30 second, however long it really took.
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            if (watch.Elapsed > _patience) throw new ShotException($"Waited in vain for {awaited}.");
            world.Step(1f / FramesPerSecond);
        }
    }

    /// <summary>Pictures also show the parts of screens that only some machines have.</summary>
    private sealed class PictureApplication : Application
    {
        public override bool CanNotify => true;
    }
}
