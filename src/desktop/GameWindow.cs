using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>The native window. There can be one at a time, and it belongs to the thread that opened it.</summary>
public sealed class GameWindow : IDisposable
{
    private const int SmallestWidth = 800, SmallestHeight = 450;
    /// <summary>The first window's share of the monitor. The rest is left for the title bar and the desktop's own panels.</summary>
    private const float FirstShare = 0.84f;

    /// <summary>
    /// At most this many bytes of unused textures are kept on a machine without a graphics card, because they take main memory there.
    /// </summary>
    private const int SpareBytesWithoutCard = 8 << 20;

    private static readonly TimeSpan _pausedFrame = TimeSpan.FromMilliseconds(100);
    private static readonly TimeSpan _longestClosing = TimeSpan.FromSeconds(1.5);

    private readonly DesktopInput _input = new();
    private readonly PixelBudget? _budget;
    private readonly DesktopVoices _voices;
    private World? _world;
    private bool _isPaused;
    /// <summary>Whether <see cref="Show"/> has returned without an error.</summary>
    private bool _wasShown;
    private CursorShape _cursor;
    private (int VerticalSync, int TargetFrameRate) _pace = (1, 0);

    /// <summary>Opens in the middle of the monitor, in a size that suits it.</summary>
    /// <param name="firstSprites">Files of the content that the first frame shows. They are read while the window opens.</param>
    public GameWindow(string title, params string[] firstSprites)
        : this(title, SmallestWidth, SmallestHeight, ConfigFlags.HiddenWindow, firstSprites)
    {
        const int monitor = 0;        // The primary monitor.
        var room = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        var size = FirstSize(room);
        var corner = Raylib.GetMonitorPosition(monitor) + (room - size) / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    public GameWindow(string title, int width, int height, params string[] firstSprites)
        : this(title, width, height, default, firstSprites) { }

    private GameWindow(string title, int width, int height, ConfigFlags flags, string[] firstSprites)
    {
        if (!GraphicsCard.HasScreen) throw NoWindowException.WithoutScreen;
        if (!GraphicsCard.HasLibrary) throw NoWindowException.WithoutLibrary;
        NativeHeap.GiveBackFreedMemory();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Graphics = new();
        foreach (var file in firstSprites.Select(ContentFolder.Find).OfType<string>()) Graphics.Prepare(Texture.Open(file, isSprite: true));
        // Without a graphics card, antialiasing would take longer than everything else.
        if (GraphicsCard.IsLikely) flags |= ConfigFlags.Msaa4xHint;
        // Without this flag the library blocks while the window is minimised, and the game could neither pause nor end.
        Raylib.SetConfigFlags(flags | ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        OpenGLCheck.OpenWindow(width, height, title);
        if (!Raylib.IsWindowReady()) throw NoWindowException.WithoutOpenGL;
        Raylib.SetWindowMinSize(Math.Min(width, SmallestWidth), Math.Min(height, SmallestHeight));
        SetIcon();
        Raylib.SetExitKey(KeyboardKey.Null);        // Escape must not close the window: in the game it goes one step back.
        if (GraphicsCard.IsEmulated)
        {
            _budget = new();
            Graphics.Textures.SpareBytes = SpareBytesWithoutCard;
        }
        Graphics.Sharpness = _budget is null ? 1 : PixelBudget.Coarsest;
        _voices = new();
    }

    internal static string? IconFile => ContentFolder.Find("ui/pictures/CatLucky.png");

    internal DesktopGraphics Graphics { get; }

    /// <summary>
    /// Lets a world that is stepped by hand know the window's size and draw into textures, without the cost of showing it.
    /// </summary>
    public void Lend(World world)
    {
        world.Graphics = Graphics;
        Measure(world.Screen);
    }

    /// <summary>Shows a world in the window, with mouse and keyboard, until the player closes it or this many frames were shown.</summary>
    /// <param name="picture">Where the last frame is saved as a PNG, if anywhere.</param>
    public void Show(World world, int? frames = null, string? picture = null)
    {
        if (world != _world) Adopt(world);
        var sharpness = Graphics.Sharpness;
        for (var left = frames; left is null or > 0; left--)
        {
            Pause(world);
            if (_isPaused) Thread.Sleep(_pausedFrame);
            else Measure(world.Screen);
            KeepPace(world.Screen);
            // A run with a fixed number of frames is a test or a measurement, so its sharpness doesn't change.
            if (_budget is not null && frames is null && !_isPaused)
            {
                if (Graphics.ShowsScene) _budget.Add(Raylib.GetFrameTime());
                Graphics.Sharpness = _budget.Sharpness;
            }
            _input.Poll();
            var last = left == 1 || Raylib.WindowShouldClose() || world.Application.IsQuitting;
            // A picture that is saved may take its time, so it gets the highest sharpness.
            if (last && picture is not null) Graphics.Sharpness = 2;
            Raylib.BeginDrawing();
            world.Step(Raylib.GetFrameTime());
            ShowCursor(world.Pointers.Cursor);
            if (last && picture is not null) Save(picture);
            Raylib.EndDrawing();
            if (last) break;
        }
        Graphics.Sharpness = sharpness;
        _wasShown = true;
    }

    public void Dispose()
    {
        // If the game has copied a text, closing the window waits for the clipboard manager, and forever if that hangs. So a timer ends the
        // program when closing takes too long. The town is already saved here.
        using var exit = DesktopApplication.HasCopied
            ? new Timer(_ => Environment.Exit(_wasShown ? 0 : 1), null, _longestClosing, Timeout.InfiniteTimeSpan)
            : null;
        _voices.Dispose();
        Graphics.Dispose();
        GpuResource.EndWindow();
        Raylib.CloseWindow();
    }

    /// <summary>The largest window of 16:9 within its share of a monitor.</summary>
    internal static Vector2 FirstSize(Vector2 monitor)
    {
        var shape = new Vector2(16, 9);
        var fits = monitor * FirstShare / shape;
        return shape * MathF.Max(MathF.Floor(MathF.Min(fits.X, fits.Y)), SmallestWidth / shape.X);
    }

    private static void SetIcon()
    {
        // On macOS a window has no icon of its own, and the library would print a warning.
        if (OperatingSystem.IsMacOS() || IconFile is not { } file) return;
        var icon = Raylib.LoadImage(file);
        Raylib.ImageFormat(ref icon, PixelFormat.UncompressedR8G8B8A8);
        Raylib.SetWindowIcon(icon);
        Raylib.UnloadImage(icon);
    }

    private void Adopt(World world)
    {
        _world = world;
        world.Graphics = Graphics;
        world.Input.Source = _input;
        world.Sound.Voices = _voices;
        // Draw nothing while the window is minimised: nobody sees it, and on some systems it has no size then.
        world.On(Stage.Draw, () => { if (_world == world && !_isPaused) Graphics.Draw(world); });
    }

    private static void Measure(Screen screen)
    {
        screen.Size = new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        screen.DotsPerInch = 96 * Raylib.GetWindowScaleDPI().X;
    }

    private void ShowCursor(CursorShape shape)
    {
        if (shape == _cursor) return;
        _cursor = shape;
        Raylib.SetMouseCursor(shape switch
        {
            CursorShape.Hand => MouseCursor.PointingHand,
            CursorShape.Text => MouseCursor.IBeam,
            _ => MouseCursor.Default,
        });
    }

    private void KeepPace(Screen screen)
    {
        var wanted = (screen.VerticalSync, screen.TargetFrameRate);
        if (wanted == _pace) return;
        _pace = wanted;
        if (screen.VerticalSync > 0) Raylib.SetWindowState(ConfigFlags.VSyncHint);
        else Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        Raylib.SetTargetFPS(screen.TargetFrameRate);
    }

    private void Pause(World world)
    {
        if (Raylib.IsWindowMinimized() == _isPaused) return;
        _isPaused = !_isPaused;
        _voices.IsPaused = _isPaused;
        world.Pause(_isPaused);
    }

    // Saves the frame before it is shown: afterwards the driver may hand out a fresh buffer.
    private static unsafe void Save(string picture)
    {
        Rlgl.DrawRenderBatchActive();
        // Raylib's own function for this isn't used: on a scaled desktop, its picture is larger than the frame.
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var image = new Image
        {
            Data = Rlgl.ReadScreenPixels(width, height),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        var saved = Raylib.ExportImage(image, picture);
        Raylib.UnloadImage(image);
        if (!saved) throw new UnsavedPictureException(picture);
    }
}

public sealed class UnsavedPictureException(string file)
    : IOException($"The picture could not be saved as {file}: does its folder exist, and does the name end in .png?");

public sealed class NoWindowException(string reason) : Exception($"No window could be opened: {reason}")
{
    internal static NoWindowException WithoutOpenGL => new("the graphics card or its driver lacks OpenGL 3.3.");
    internal static NoWindowException WithoutScreen => new("there is no X11 display. On Wayland the game needs Xwayland.");

    internal static NoWindowException WithoutLibrary => new(
        OperatingSystem.IsLinux() && RuntimeInformation.ProcessArchitecture == Architecture.X64
            ? "this Linux is too old. The game needs glibc 2.35, as in Debian 12 or Ubuntu 22.04."
            : $"Raylib has no library for {RuntimeInformation.RuntimeIdentifier}.");
}
