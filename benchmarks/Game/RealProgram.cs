using System.Diagnostics;
using Game.Managers;
using Game.UI.Shop;
using Moxa.Content.Pictures;
using Moxa.Desktop;
using Moxa.Engine;

namespace GameBenchmarks;

/// <summary>The grown town as a player gets it: in a window, with sound if the machine has any. Needs a screen.</summary>
public static class RealProgram
{
    /// <summary>
    /// Measures the time from the start of the process to the town's first frame. Starts twice: the second start is faster, because another
    /// core compiles in advance what the first one used.
    /// </summary>
    [Measurement]
    public static void TimeToPlayable() => OwnProcess.Play(nameof(TimeToPlayable), DateTime.UtcNow, sessions: 2, play: folder =>
        Play(folder, new(1280, 720), (window, world) =>
        {
            using var process = Process.GetCurrentProcess();
            var (passed, worked) = (DateTime.Now - process.StartTime, ThreadTime.Milliseconds / 1000);
            window.Show(world, frames: 60);
            var (triangles, calls) = window.Graphics.Cost;
            Console.WriteLine($"  playable after {passed.TotalSeconds:0.0} s, in which the main thread worked for {worked:0.0} s");
            Console.WriteLine($"  {calls} draw calls, {triangles} triangles");
        }));

    /// <summary>
    /// Uses a small window. In a large one, a software renderer draws so few frames that the game does the work of several in each.
    /// </summary>
    [Measurement]
    public static void DrawnFrames() => OwnProcess.Play(nameof(DrawnFrames), DateTime.UtcNow, folder =>
        Play(folder, new(640, 360), (window, world) =>
        {
            // Wait until the pools are full.
            for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalMinutes < 2; window.Show(world, frames: 1)) PopupSample.MakeRoom();
            Measure("the town");
            _ = ShopPopup.TryOpen(ShopPopup.Page.Premium);
            window.Show(world, frames: 200);
            Measure("the shop");

            void Measure(string name)
            {
                const int frames = 1200;
                var (watch, worked) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
                var cost = FrameCost.During(world, () => window.Show(world, frames));
                worked = Environment.CpuUsage.TotalTime - worked;
                Console.WriteLine($"  {name}, {watch.Elapsed.TotalSeconds:0} s: {cost}; all threads: {worked.TotalMilliseconds / frames:0} ms a frame");
            }
        }));

    /// <param name="play">Called when the town has been drawn once.</param>
    private static void Play(string folder, Moxa.WindowSize size, Action<GameWindow, World> play) =>
        Moxa.Program.Play(new(size, null, null, null, folder), (window, world) =>
        {
            while (GameManager.Instance?.GameAreaObject is null) window.Show(world, frames: 1);
            window.Show(world, frames: 1);
            play(window, world);
        });
}
