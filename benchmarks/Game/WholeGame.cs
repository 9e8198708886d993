using System.Diagnostics;
using ClientTests;
using Game.Managers;
using Game.UI;
using Moxa.Content.Pictures;
using Moxa.Content.Playing;
using Moxa.Engine;

namespace GameBenchmarks;

/// <summary>The budgets of the game as a whole, in the town that a month has grown.</summary>
public static class WholeGame
{
    internal const int Days = 30;

    internal static IEnumerable<PopupSample> Screens =>
        PopupSample.All.Where(sample => sample is { NeedsOwnTown: false, Days: Days } && sample.Name != "HudPanel");

    /// <summary>The longest frame of each screen's first opening, in which it is loaded and its code compiled.</summary>
    [Measurement]
    public static void OpenEveryScreen()
    {
        using var town = new TestTown(days: Days);
        town.Run(seconds: 5);
        var costs = Screens.Select(sample => (sample.Name, Open(town, sample).Longest)).OrderByDescending(cost => cost.Longest).ToList();
        Console.WriteLine($"  {costs.Count} screens, median {costs[costs.Count / 2].Longest:0} ms; the slowest:");
        foreach (var (name, longest) in costs.Take(8)) Console.WriteLine($"  {longest,4:0} ms {name}");
    }

    /// <summary>The real program, from the opening of its window to the town's first frame. Needs a screen.</summary>
    [Measurement]
    public static void Start()
    {
        var folder = Directory.CreateTempSubdirectory("moxa-start-").FullName;
        var package = Path.Combine(ContentFolder.Path, "design.package");
        SavedTown.Make(Moxa.Content.Contents.Read(ContentFolder.Path), package, folder, Days, DateTime.UtcNow);
        var watch = Stopwatch.StartNew();
        Moxa.Program.Play(new(new(1280, 720), null, null, null, folder), (window, world) =>
        {
            while (GameManager.Instance?.GameAreaObject is null) window.Show(world, frames: 1);
            window.Show(world, frames: 1);
            Console.WriteLine($"  playable after {watch.Elapsed.TotalSeconds:0.0} s");
            window.Show(world, frames: 60);
            Console.WriteLine($"  {window.Graphics.Cost}");
        });
        Directory.Delete(folder, recursive: true);
    }

    internal static FrameCost Open(TestTown town, PopupSample sample)
    {
        town.Until(PopupSample.MakeRoom);
        var cost = FrameCost.Of(town, frames: 45, () => _ = sample.Open());
        if (sample.FindShown() is { Layer: not UIManager.Layers.Hud } popup) popup.SimpleClose();
        town.Run(seconds: 0.5);
        return cost;
    }
}
