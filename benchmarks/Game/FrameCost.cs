using System.Diagnostics;
using ClientTests;

namespace GameBenchmarks;

/// <summary>What a stretch of frames costs the main thread.</summary>
/// <param name="Median">Milliseconds, like <paramref name="Longest"/>.</param>
/// <param name="Clean">The share of frames that left no garbage.</param>
public readonly record struct FrameCost(double Median, double Longest, double Clean)
{
    /// <param name="first">Is done at the start of the first frame, and counts as part of it.</param>
    public static FrameCost Of(TestTown town, int frames, Action? first = null)
    {
        var times = new double[frames];
        var clean = 0;
        for (var frame = 0; frame < frames; frame++)
        {
            var (start, memory) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            if (frame == 0) first?.Invoke();
            town.World.Step(1 / 60f);
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (GC.GetAllocatedBytesForCurrentThread() == memory) clean++;
        }
        Array.Sort(times);
        return new(times[frames / 2], times[^1], (double)clean / frames);
    }

    public override string ToString() => $"median {Median:0.000} ms, longest {Longest:0.0} ms, {Clean:P0} of the frames without garbage";
}
