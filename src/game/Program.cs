using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Moxa;

public static class Program
{
    public static int Main(string[] args) => StartOptions.Invoke(args, Play);

    private static void Play(StartOptions options)
    {
        using var window = new GameWindow("Moxa", options.Size.Width, options.Size.Height);
        using var world = new World { Application = new DesktopApplication() };
        world.Scenes.Source = new SceneLoader(world);
        world.Scenes.Load("Postcard");
        window.Show(world, options.Frames, options.Picture);
    }
}
