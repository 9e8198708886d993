using System.Diagnostics;
using ClientTests;
using Game.Analytics;

namespace GameBenchmarks;

public static class UsageEvents
{
    /// <summary>Measures one event from the call to the line in the file, all on the main thread.</summary>
    [Measurement]
    public static void TrackOne()
    {
        using var town = new TestTown(days: 30);
        var times = new double[5000];
        for (var i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            AnalyticsTracker.TrackElementInteraction("Button", i);
            town.World.Queue.RunPosted();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        Array.Sort(times);
        Console.WriteLine($"  median {times[times.Length / 2]:0} µs an event");
    }
}
