using Game.App;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Storage;

namespace Moxa;

public static class Program
{
    public static int Main(string[] args) => StartOptions.Invoke(args, Play);

    private static void Play(StartOptions options)
    {
        var application = new DesktopApplication();
        using var server = new LocalServer(application.DataFolder);
        using var window = new GameWindow("Moxa", options.Size.Width, options.Size.Height);
        using var world = new World { Application = application, Preferences = new Preferences(Path.Combine(application.DataFolder, "preferences.json")) };
        Bootstrap.Server = new KnownServer(server.FindEndPoint());
        world.Scenes.Source = new SceneLoader(world, typeof(Bootstrap).Assembly);
        world.Scenes.Load(MainState.BootstrapScene);
        window.Show(world, options.Frames, options.Picture);
    }
}
