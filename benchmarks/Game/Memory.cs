using System.Diagnostics;
using ClientTests;
using Moxa.Content.Pictures;
using Moxa.Desktop;
using Moxa.Engine;
using Raylib_cs;

namespace GameBenchmarks;

/// <summary>Measures how much memory the game uses, and whether it grows during play.</summary>
public static class Memory
{
    private const int Hunts = 50, ScreensPerHunt = 10;

    // Not every frame is drawn: for half an hour of play, a software renderer would take hours.
    private const int FramesPerPicture = 15;

    /// <summary>Plays in a grown town, in the window that a player gets on this screen. Takes some minutes.</summary>
    [Measurement]
    public static void HuntsAndScreens() => OwnProcess.Play(nameof(HuntsAndScreens), TestTown.FirstStart.UtcDateTime, Play);

    private static void Play(string folder)
    {
        using var window = new GameWindow("How much it takes");
        using var town = new TestTown(hasStore: true, folder: folder);
        Show(town.World, window);
        var screens = WholeGame.Screens.ToList();
        town.UntilTownIsFree();
        town.Run(seconds: 10);
        Report($"{Raylib.GetRenderWidth()}x{Raylib.GetRenderHeight()}, {screens.Count} different screens; the town");
        for (var hunts = 1; hunts <= Hunts; hunts++)
        {
            town.Until(PopupSample.MakeRoom);
            town.StartHunt([.. town.Area.Cats.OrderByDescending(cat => cat.Energy.Value).Take(1)]);
            town.Dig(town.Board.TileMap.GroupSelectableTiles.MinBy(tile => tile.RequiredEnergy)!.Index);
            town.LeaveHunt();
            town.UntilTownIsFree();
            for (var i = 0; i < ScreensPerHunt; i++) Open(town, screens[((hunts - 1) * ScreensPerHunt + i) % screens.Count]);
            if (hunts % 5 != 0) continue;
            // Measure in the town, so that it doesn't matter which screen was the last. The peak includes the screens.
            town.UntilTownIsFree();
            town.Run(seconds: 5);
            Report($"{hunts} hunts, {hunts * ScreensPerHunt} screens");
        }
    }

    private static void Open(TestTown town, PopupSample sample)
    {
        town.Until(PopupSample.MakeRoom);
        _ = sample.Open();
        town.Run(seconds: 0.75);
        WholeGame.Close(town, sample);
    }

    private static void Show(World world, GameWindow window)
    {
        window.Lend(world);
        world.On(Stage.Draw, () =>
        {
            if (world.Clock.Frame % FramesPerPicture != 0) return;
            Raylib.BeginDrawing();
            window.Graphics.Draw(world);
            Raylib.EndDrawing();
        });
    }

    // Prints the memory as the system sees it, without collecting garbage before.
    private static void Report(string when)
    {
        using var process = Process.GetCurrentProcess();
        var managed = GC.GetGCMemoryInfo().TotalCommittedBytes;
        Console.WriteLine($"  {when}: {process.WorkingSet64 >> 20} MB, {managed >> 20} managed, peak {process.PeakWorkingSet64 >> 20}");
    }
}
