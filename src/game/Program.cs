using Moxa.Desktop;
using Moxa.Engine;

namespace Moxa;

public static class Program
{
    public static int Main(string[] args) => StartOptions.Invoke(args, Play);

    private static void Play(StartOptions options)
    {
        using var window = new GameWindow("Moxa", options.Size.Width, options.Size.Height);
        using var world = new World();
        window.Show(world, options.Frames, options.Picture);
    }
}
