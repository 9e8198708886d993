using System.Diagnostics;
using System.Numerics;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Raylib_cs;

namespace DesktopTests;

/// <summary>
/// Moves the machine's own mouse over the window, and lets the game see each step. Like a player it waits until its target is there, stands
/// still and isn't covered.
/// </summary>
internal sealed class Mouse(GameWindow window, World world)
{
    private static readonly Vector3 _overTheDoorStep = Vector3.UnitY;

    /// <summary>Skips a test on machines without xdotool, such as those with Windows or macOS.</summary>
    public static void SkipIfMissing() => Assert.SkipUnless(
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, "xdotool"))),
        "xdotool is missing, which moves the mouse.");

    public void Click(string name) => Click(Find(name));

    public void Click(Vector2 pixel)
    {
        PointAt(pixel);
        Do("click 1");
        // Show one more frame, in which the game sees the release.
        window.Show(world, frames: 1);
    }

    /// <summary>Drags an object of the town over the land.</summary>
    public void Drag(string name, Vector3 way)
    {
        var start = Find(name);
        var onScreen = PixelOf(world.Find(name)!, way) - start;
        PointAt(start);
        Do("mousedown 1");
        // The object follows the pointer only from the point at which the game recognises the drag, so first go there.
        start.X += world.Pointers.DragThreshold + 1;
        PointAt(start);
        PointAt(start + onScreen);
        Do("mouseup 1");
    }

    public void ScrollDown(string name)
    {
        PointAt(Find(name));
        Do("click 5");
    }

    /// <summary>Runs the game until a condition holds.</summary>
    public void Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); window.Show(world, frames: 1))
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(1), "This never happens.");
    }

    /// <summary>The pixel at which the pointer hits the object now, if there is one.</summary>
    public Vector2? Reach(SceneObject thing)
    {
        var pixel = PixelOf(thing);
        for (var top = world.Pointers.HitTest(pixel).Object; top is not null; top = top.Parent) if (top == thing) return pixel;
        return null;
    }

    private Vector2 Find(string name)
    {
        var (pixel, before) = (Vector2.Zero, Vector2.Zero);
        Until(() =>
        {
            if (world.Find(name) is not { } thing) return false;
            (before, pixel) = (pixel, PixelOf(thing));
            return pixel == before && Reach(thing) is not null;
        });
        return pixel;
    }

    private Vector2 PixelOf(SceneObject thing, Vector3 beside = default) => thing.Transform is RectTransform part
        ? world.Canvases.ToPixels(part.ToWorld(new(part.Rect.Center, 0)))
        : Camera.Main(world)!.WorldToScreen(thing.Transform.Position + _overTheDoorStep + beside).AsVector2();

    public void PointAt(Vector2 pixel)
    {
        var corner = Raylib.GetWindowPosition();
        Do(FormattableString.Invariant($"mousemove {corner.X + pixel.X:0} {corner.Y + world.Screen.Size.Y - pixel.Y:0}"));
    }

    /// <summary>Runs a command of xdotool, and one frame.</summary>
    public void Do(string command)
    {
        using var hand = Process.Start("xdotool", command);
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
        // Let the very next frame see the input. On a slow machine, a click would otherwise last as long as a long press.
        Raylib.PollInputEvents();
        window.Show(world, frames: 1);
    }
}
