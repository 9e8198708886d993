/*
 * Measures a loaded scene in a real window, first with everything drawn and then with one group of
 * renderers disabled at a time; a group's cost is the difference. Main runs this sequence, PartOf
 * assigns each renderer to a group, and Measure shows the frames and takes the times. All
 * measurements share one window and one world, so a group must be enabled again before the next
 * one is measured.
 */
using System.Diagnostics;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;

namespace DesktopBenchmarks;

/// <summary>
/// Measures how long it takes to draw the town, and how much of that each part takes, by leaving the part out. Processor time counts all
/// cores, and is what matters for a software renderer.
/// </summary>
public static class Program
{
    private const int Frames = 30;

    public static void Main()
    {
        using var window = new GameWindow("How long it takes", 1920, 1080);
        using var world = new World();
        // With vertical sync, a frame would wait for the display, and the wait would hide the
        // differences.
        world.Screen.VerticalSync = 0;
        world.Scenes.Source = new SceneLoader(world);
        world.Scenes.Load("SmallTown");
        window.Show(world, frames: 5);

        var whole = Measure(window, world);
        Console.WriteLine(
            $"{"the town",-14} {whole.Shown,6:0.0} ms a frame, {whole.Worked,6:0.0} ms of processor time; {window.Graphics.Cost}");
        // The groups are complete before the first renderer is disabled, so switching one off
        // can't change what the loop visits.
        foreach (var part in world.AllRenderers().GroupBy(PartOf).OrderBy(p => p.Key).ToList())
        {
            foreach (var renderer in part) renderer.Enabled = false;
            var rest = Measure(window, world);
            foreach (var renderer in part) renderer.Enabled = true;
            Console.WriteLine(
                $"  {part.Key,-12} {whole.Shown - rest.Shown,6:0.0} ms a frame, {whole.Worked - rest.Worked,6:0.0} ms of processor time");
        }
        // This stays on, so the measurement without shadows has to come last.
        world.ShaderGlobals.Switch("DISABLE_SHADOWS", true);
        var lit = Measure(window, world);
        Console.WriteLine(
            $"  {"shadows",-12} {whole.Shown - lit.Shown,6:0.0} ms a frame, {whole.Worked - lit.Worked,6:0.0} ms of processor time");
    }

    private static List<Renderer> AllRenderers(this World world)
    {
        var all = new List<Renderer>();
        foreach (var renderer in world.Active<Renderer>()) all.Add(renderer);
        return all;
    }

    /// <summary>
    /// The first matching arm wins. A model "CatLucky" belongs to the cats, but the dot in a name
    /// like "Cat.1" sends it on to the buildings.
    /// </summary>
    private static string PartOf(Renderer renderer) => renderer switch
    {
        Scatter => "nature",
        Mist or NightClouds => "darkness",
        MeshRenderer => "sea",
        ModelRenderer { Model: "Ground" } => "ground",
        ModelRenderer model when model.Model.StartsWith("Cat", StringComparison.Ordinal) && !model.Model.Contains('.') => "cats",
        _ => "buildings",
    };

    /// <summary>Returns the median of many frames, because a busy machine makes some of them long.</summary>
    private static (double Shown, double Worked) Measure(GameWindow window, World world)
    {
        // These frames aren't measured, so that what was just switched on or off doesn't burden
        // the first measured frame.
        window.Show(world, frames: 3);
        var (shown, worked) = (new List<double>(), new List<double>());
        using var process = Process.GetCurrentProcess();
        for (var frame = 0; frame < Frames; frame++)
        {
            // Refresh discards what the Process object may have cached, so that both readings are
            // current.
            process.Refresh();
            var (start, before) = (Stopwatch.GetTimestamp(), process.TotalProcessorTime);
            window.Show(world, frames: 1);
            process.Refresh();
            shown.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            worked.Add((process.TotalProcessorTime - before).TotalMilliseconds);
        }
        // Of 30 sorted values this takes the one at index 15, the upper of the middle two. Both
        // lists are sorted separately, so the two medians can come from different frames.
        return (shown.Order().ElementAt(Frames / 2), worked.Order().ElementAt(Frames / 2));
    }
}
