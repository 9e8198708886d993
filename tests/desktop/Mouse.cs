using System.Diagnostics;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Raylib_cs;

namespace DesktopTests;

/// <summary>Moves the machine's own mouse over the window, and lets the game see each step.</summary>
internal sealed class Mouse(GameWindow window, World world)
{
    public void Click(string name)
    {
        PointAt(name);
        Do("mousedown 1");
        Do("mouseup 1");
    }

    public void ScrollDown(string name)
    {
        PointAt(name);
        Do("click 5");
    }

    private void PointAt(string name)
    {
        var part = (RectTransform)world.Find(name)!.Transform;
        var pixel = world.Canvases.ToPixels(part.ToWorld(new(part.Rect.Center, 0)));
        var corner = Raylib.GetWindowPosition();
        Do(FormattableString.Invariant($"mousemove {corner.X + pixel.X:0} {corner.Y + world.Screen.Size.Y - pixel.Y:0}"));
    }

    private void Do(string command)
    {
        using var hand = Process.Start("xdotool", command);
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
        window.Show(world, frames: 2);
    }
}
