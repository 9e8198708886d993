/*
 * Checks the way of real input from the system to World.Input, with xdotool as the hand, and the
 * quickening of the wheel by plain calls to WheelSpin. The window tests show two frames and point
 * the mouse into the window before they press anything. Clicks and keys are counted in a handler
 * on Stage.Draw, so the count is what the game itself would see in its frames.
 */
using System.Diagnostics;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Input;
using Raylib_cs;
using MouseButton = Moxa.Engine.Input.MouseButton;

namespace DesktopTests;

public class InputTests
{
    [WindowTheory, InlineData("click 1", 1, 0), InlineData("key Escape", 0, 1), InlineData("click 6", 0, 0)]
    [InlineData("key KP_Enter", 0, 1), InlineData("key ctrl+v", 0, 1)]
    public void A_click_or_key_shorter_than_a_frame_counts_once(string command, int clicks, int keys)
    {
        Mouse.SkipIfMissing();
        const int times = 20;
        using var window = new GameWindow("Input", 640, 360);
        using var world = new World();
        var seen = (Clicks: 0, Keys: 0, Wheel: 0f);
        world.On(Stage.Draw, () =>
        {
            if (world.Input.WasPressed(MouseButton.Left)) seen.Clicks++;
            if (world.Input.WasPressed(Key.Escape) || world.Input.WasPressed(Key.Enter)) seen.Keys++;
            if (world.Input.IsDown(Key.Control) && world.Input.WasPressed(Key.V)) seen.Keys++;
            seen.Wheel += world.Input.Wheel;
        });
        var mouse = new Mouse(window, world);
        window.Show(world, frames: 2);
        mouse.PointAt(new(100, 100));

        // Do shows one frame itself and the loop shows another, so an input that counted in two
        // frames would push the sum above 20.
        for (var i = 0; i < times; i++)
        {
            mouse.Do(command);
            window.Show(world, frames: 1);
        }

        // For 'click 6' all three stay at zero: it is neither a left click nor a turn of the wheel
        // that the game reads.
        Assert.Equal((clicks * times, keys * times, 0f), seen);
    }

    [WindowFact]
    public void A_press_during_which_the_window_loses_the_focus_is_no_click()
    {
        Mouse.SkipIfMissing();
        using var window = new GameWindow("Input", 640, 360);
        using var world = new World();
        var clicks = 0;
        world.On(Stage.Draw, () => { if (world.Input.HasPointer && world.Input.WasReleased(MouseButton.Left)) clicks++; });
        var mouse = new Mouse(window, world);
        window.Show(world, frames: 2);
        mouse.PointAt(new(100, 100));
        Raylib.SetWindowFocused();
        mouse.Until(() => Raylib.IsWindowFocused());

        mouse.Do("mousedown 1");
        mouse.Do("windowfocus 0");      // Now no window has the focus.
        // Read now, because the focus is given back below. The skip waits until after that, so
        // that it can't leave the window without the focus.
        var hasFocus = Raylib.IsWindowFocused();
        mouse.Do("mouseup 1");
        window.Show(world, frames: 2);
        Raylib.SetWindowFocused();      // Otherwise the windows of the next tests would get no keys.
        Assert.SkipWhen(hasFocus, "The window manager gives the focus back at once.");
        Assert.Equal(0, clicks);

        // An ordinary click still has to count, which shows that the zero above doesn't come from
        // a deaf handler. The two extra frames would reveal a second count.
        mouse.Do("click 1");
        mouse.Until(() => clicks > 0);
        window.Show(world, frames: 2);
        Assert.Equal(1, clicks);
    }

    [WindowFact]
    public void The_librarys_key_for_pictures_saves_none_in_the_working_folder()
    {
        Mouse.SkipIfMissing();
        using var window = new GameWindow("Input", 640, 360);
        using var world = new World();
        var mouse = new Mouse(window, world);
        window.Show(world, frames: 2);
        mouse.PointAt(new(100, 100));

        foreach (var command in new[] { "keydown F12", "keyup F12", "keydown F12", "keyup F12" })
        {
            using var hand = Process.Start("xdotool", command);
            hand.WaitForExit();
            window.Show(world, frames: 2);
        }

        var saved = Directory.GetFiles(Directory.GetCurrentDirectory(), "screenshot*");
        // Deleted before the assertion, so that a failure leaves no files to spoil the next run.
        foreach (var file in saved) File.Delete(file);
        Assert.Empty(saved);
    }

    [Theory]
    [InlineData(1, 0.016f, -1)]         // in fast frames each notch counts
    [InlineData(0, 0.2f, -1)]           // one notch is one notch, however slow the frame
    [InlineData(-1, 0.2f, -1)]          // a notch in the other direction also counts as one
    [InlineData(1, 0.2f, -3)]
    [InlineData(1, 5, -3)]
    public void A_wheel_that_spins_through_slow_frames_goes_further(float downBefore, float seconds, float notches)
    {
        // Notches tells of the last frame alone: two notches down in frames of 0.016 seconds give
        // -1, not -2. In frames of 0.2 seconds the second one gives -3, and frames of 5 seconds
        // give no more.
        var wheel = new WheelSpin();
        wheel.Advance(-downBefore, seconds);
        wheel.Advance(-1, seconds);
        Assert.Equal(notches, wheel.Notches, 0.001f);
    }
}
