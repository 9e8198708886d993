using System.Diagnostics;
using ClientTests;
using Game.Managers;
using Game.UI;
using Game.UI.TreasureHunting;
using Moxa.Content.Pictures;
using Moxa.Content.Playing;
using Moxa.Desktop;
using Moxa.Engine;
using Raylib_cs;

namespace GameBenchmarks;

/// <summary>The budgets of the game as a whole, in the town that a month has grown.</summary>
public static class WholeGame
{
    private const int Days = 30;

    private static IEnumerable<PopupSample> Screens =>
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

    /// <summary>Whether play leaves anything behind. Needs a screen; one frame is drawn of each screen and board.</summary>
    [Measurement]
    public static void Memory()
    {
        using var window = new GameWindow("How much it takes", 1280, 720);
        using var town = new TestTown(days: Days);
        // The real hunts show the board's HUD.
        var screens = Screens.Where(sample => sample.Popup != typeof(ThHudPopup)).ToList();
        window.Lend(town.World);
        for (var hunts = 1; hunts <= 50; hunts++)
        {
            town.Until(PopupSample.MakeRoom);
            town.StartHunt([.. town.Area.Cats.OrderByDescending(cat => cat.Energy.Value).Take(1)]);
            town.Dig(town.Board.TileMap.GroupSelectableTiles.MinBy(tile => tile.RequiredEnergy)!.Index);
            Draw();
            town.LeaveHunt();
            town.UntilTownIsFree();
            for (var i = 0; i < 10; i++) Open(town, screens[(hunts * 10 + i) % screens.Count], Draw);
            if (hunts is not (5 or 10 or 25 or 50)) continue;
            var managed = GC.GetTotalMemory(forceFullCollection: true);
            Console.WriteLine($"  {hunts} hunts, {hunts * 10} screens: {Environment.WorkingSet >> 20} MB, {managed >> 20} of them managed");
        }

        void Draw()
        {
            Raylib.BeginDrawing();
            window.Graphics.Draw(town.World);
            Raylib.EndDrawing();
        }
    }

    private static FrameCost Open(TestTown town, PopupSample sample, Action? whileOpen = null)
    {
        town.Until(PopupSample.MakeRoom);
        var cost = FrameCost.Of(town, frames: 45, () => _ = sample.Open());
        whileOpen?.Invoke();
        if (sample.FindShown() is { Layer: not UIManager.Layers.Hud } popup) popup.SimpleClose();
        town.Run(seconds: 0.5);
        return cost;
    }
}
