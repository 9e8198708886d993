using System.Diagnostics;
using ClientTests;
using Moxa.Desktop;

namespace GameBenchmarks;

/// <summary>Measures the largest board, in a town that was played for a month.</summary>
public static class Board
{
    private const string LargestWave = "Ring6";
    private const int DrawnFrames = 30;

    [Measurement]
    public static void Logic()
    {
        using (var newTown = new TestTown())
        {
            newTown.CallLucky();
            newTown.StartHunt();
            newTown.Run(seconds: 5);
            Console.WriteLine($"  the first board, where nothing moves: {FrameCost.Of(newTown, frames: 600)}");
        }
        using var town = new TestTown(days: 30);
        town.UntilTownIsFree();
        town.Run(seconds: 30);
        Console.WriteLine($"  the grown town, whose cats go on during a hunt: {FrameCost.Of(town, frames: 600)}");
        StartLargestHunt(town);
        Console.WriteLine($"  the largest board: {FrameCost.Of(town, frames: 600)}");
        var tile = town.Board.TileMap.GroupSelectableTiles.First();
        Console.WriteLine($"  a dig: {FrameCost.Of(town, frames: 180, () => town.Board.TryStartClearing(tile))}");
    }

    /// <summary>Needs a screen. Processor time counts all cores, and is what matters for a software renderer.</summary>
    [Measurement]
    public static void Drawing()
    {
        using var window = new GameWindow("How long it takes", 1280, 720);
        using var town = new TestTown(days: 30);
        var hand = town.World.Input.Source;
        window.Lend(town.World);
        StartLargestHunt(town);
        Console.WriteLine($"  the board, {town.Board.TileMap.Tiles.Count()} tiles: {Measure(window, town)}");
        town.World.Input.Source = hand;
        town.LeaveHunt();
        town.UntilTownIsFree();
        Console.WriteLine($"  the town: {Measure(window, town)}");
    }

    /// <summary>
    /// Starts hunts until one has the largest board. The team digs in each, because otherwise the next hunt has the same kind of board.
    /// </summary>
    private static void StartLargestHunt(TestTown town)
    {
        for (town.StartHunt(); town.Area.TreasureHunting.WaveConfig.Name != LargestWave; town.StartHunt())
        {
            town.Dig(town.Board.TileMap.GroupSelectableTiles.First().Index);
            town.LeaveHunt();
            town.UntilTownIsFree();
        }
        town.Run(seconds: 5);
    }

    private static string Measure(GameWindow window, TestTown town)
    {
        window.Show(town.World, frames: 5);
        var before = Environment.CpuUsage.TotalTime;
        var start = Stopwatch.GetTimestamp();
        window.Show(town.World, DrawnFrames);
        var (shown, worked) = (Stopwatch.GetElapsedTime(start) / DrawnFrames, (Environment.CpuUsage.TotalTime - before) / DrawnFrames);
        return $"{shown.TotalMilliseconds:0.0} ms a frame, {worked.TotalMilliseconds:0.0} ms of processor time";
    }
}
