using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>The native window. There can be one at a time, and it belongs to the thread that opened it.</summary>
public sealed class GameWindow : IDisposable
{
    public GameWindow(string title, int width, int height)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("No window could be opened: is there a screen, and does it speak OpenGL 3.3?");
        Raylib.SetExitKey(KeyboardKey.Null);        // Escape goes one step back in the game; it doesn't end it.
    }

    public int FramesShown { get; private set; }

    /// <summary>Draws frames until the player closes the window or <paramref name="frames"/> have been shown.</summary>
    /// <param name="draw">Draws one frame, given the seconds since the last.</param>
    /// <param name="picture">Where the last frame is saved as a PNG, if anywhere.</param>
    public void Run(Action<float> draw, int? frames = null, string? picture = null)
    {
        for (var last = false; !last; FramesShown++)
        {
            Raylib.BeginDrawing();
            draw(Raylib.GetFrameTime());
            last = FramesShown + 1 >= frames || Raylib.WindowShouldClose();
            if (last && picture is not null) Save(picture);
            Raylib.EndDrawing();
        }
    }

    public void Dispose() => Raylib.CloseWindow();

    // Taken before the frame is shown: afterwards the driver may hand out a fresh buffer.
    private static void Save(string picture)
    {
        Rlgl.DrawRenderBatchActive();
        var image = Raylib.LoadImageFromScreen();
        var saved = Raylib.ExportImage(image, picture);
        Raylib.UnloadImage(image);
        if (!saved) throw new IOException($"The picture could not be saved as {picture}: does its folder exist, and does the name end in .png?");
    }
}
