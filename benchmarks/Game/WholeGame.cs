using ClientTests;
using Game.UI;
using Moxa.Content.Pictures;

namespace GameBenchmarks;

/// <summary>Measures the game as a whole, in a town that was played for a month.</summary>
public static class WholeGame
{
    internal const int Days = 30;

    internal static IEnumerable<PopupSample> Screens =>
        PopupSample.All.Where(sample => sample is { NeedsOwnTown: false, Days: Days } && sample.Name != "HudPanel");

    /// <summary>The longest frame of each screen's first opening, in which the screen is loaded and its code compiled.</summary>
    [Measurement]
    public static void OpenEveryScreen()
    {
        using var town = new TestTown(days: Days);
        town.Run(seconds: 5);
        var costs = Screens.Select(sample => (sample.Name, Open(town, sample).Longest)).OrderByDescending(cost => cost.Longest).ToList();
        Console.WriteLine($"  {costs.Count} screens, median {costs[costs.Count / 2].Longest:0} ms; the slowest:");
        foreach (var (name, longest) in costs.Take(8)) Console.WriteLine($"  {longest,4:0} ms {name}");
    }

    /// <summary>The longest frame from the start command until the team stands on the board, for the first time in a session.</summary>
    [Measurement]
    public static void EnterHuntAndDungeon()
    {
        using var town = TestTown.Settled(Days);
        Console.WriteLine($"  a hunt: {FrameCost.During(town.World, () => town.StartHunt()).Longest:0} ms");
        Console.WriteLine($"  the way home: {FrameCost.During(town.World, town.LeaveHunt).Longest:0} ms");
        town.UntilTownIsFree();
        Console.WriteLine($"  the dungeon: {FrameCost.During(town.World, () => town.StartDungeon()).Longest:0} ms");
    }

    internal static void Close(TestTown town, PopupSample sample)
    {
        if (sample.FindShown() is { Layer: not UIManager.Layers.Hud } popup) popup.SimpleClose();
        town.Run(seconds: 0.5);
    }

    private static FrameCost Open(TestTown town, PopupSample sample)
    {
        town.Until(PopupSample.MakeRoom);
        var cost = FrameCost.Of(town, frames: 45, () => _ = sample.Open());
        Close(town, sample);
        return cost;
    }
}
