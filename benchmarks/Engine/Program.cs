using System.Diagnostics;
using BenchmarkDotNet.Running;
using Moxa.Engine;

namespace EngineBenchmarks;

/// <summary>
/// Without arguments, prints what each stage of a frame costs in the grown town. With arguments, such as --filter '*', measures precisely.
/// </summary>
public static class Program
{
    private const int Frames = 10_000;

    public static void Main(string[] args)
    {
        if (args.Length > 0) BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
        else PrintStages();
    }

    private static void PrintStages()
    {
        using var town = new GrownTown();
        var stages = Enum.GetValues<Stage>();
        var ticks = new long[stages.Length];
        var last = 0L;
        // A callback at the end of each stage measures how long the stage took.
        foreach (var stage in stages)
            town.World.On(stage, () =>
            {
                var now = Stopwatch.GetTimestamp();
                ticks[(int)stage] += now - last;
                last = now;
            });

        var memory = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++)
        {
            last = Stopwatch.GetTimestamp();
            town.World.Step(1 / 60f);
        }
        memory = GC.GetAllocatedBytesForCurrentThread() - memory;

        double Microseconds(long count) => count * 1e6 / Stopwatch.Frequency / Frames;
        foreach (var stage in stages) Console.WriteLine($"{stage,-10} {Microseconds(ticks[(int)stage]),8:0.00} µs");
        Console.WriteLine($"{"a frame",-10} {Microseconds(ticks.Sum()),8:0.00} µs, {memory / Frames} bytes of garbage");
    }
}
