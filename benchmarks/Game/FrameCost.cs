using ClientTests;
using Moxa.Engine;

namespace GameBenchmarks;

/// <summary>What a stretch of frames costs the main thread.</summary>
/// <param name="Median">Milliseconds of <see cref="ThreadTime"/>, like <paramref name="Longest"/>.</param>
/// <param name="Clean">The share of frames that left no garbage.</param>
/// <param name="Bytes">The garbage of all frames.</param>
public readonly record struct FrameCost(double Median, double Longest, double Clean, long Bytes)
{
    private const int MostFrames = 10_000;

    /// <param name="first">Called at the start of the first frame, and measured as part of it.</param>
    public static FrameCost Of(TestTown town, int frames, Action? first = null) => During(town.World, () =>
    {
        first?.Invoke();
        for (var frame = 0; frame < frames; frame++) town.World.Step(1 / 60f);
    });

    /// <summary>
    /// Measures the frames that an action runs. The action's own work between two frames counts as part of the second one.
    /// </summary>
    public static FrameCost During(World world, Action play)
    {
        var frames = new List<(double Time, long Bytes)>(MostFrames);
        var isOver = false;
        var last = Now();
        world.On(Stage.Destroy, EndFrame);
        last = Now();
        play();
        isOver = true;
        var times = frames.Select(frame => frame.Time).Order().ToList();
        var clean = (double)frames.Count(frame => frame.Bytes == 0) / frames.Count;
        return new(times[times.Count / 2], times[^1], clean, frames.Sum(frame => frame.Bytes));

        void EndFrame()
        {
            if (isOver) return;
            var now = Now();
            frames.Add((now.Time - last.Time, now.Bytes - last.Bytes));
            last = now;
        }
    }

    public override string ToString() =>
        $"median {Median:0.000} ms, longest {Longest:0.0} ms, {Clean:P1} of the frames without garbage, {Bytes / 1024.0:0.0} KB in all";

    private static (double Time, long Bytes) Now() => (ThreadTime.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
}
