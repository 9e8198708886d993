using Moxa.Desktop;
using Raylib_cs;

namespace Moxa;

public static class Program
{
    public static int Main(string[] args) => StartOptions.Invoke(args, Play);

    private static void Play(StartOptions options)
    {
        using var window = new GameWindow("Moxa", options.Size.Width, options.Size.Height);
        window.Run(_ => Raylib.DrawRectangleGradientV(0, 0, Raylib.GetScreenWidth(), Raylib.GetScreenHeight(),
            new Color(94, 74, 158, 255), new Color(184, 120, 173, 255)), options.Frames, options.Picture);
    }
}
