/*
 * Compares one step of three worlds with a plain loop over 1000 vectors, which is the baseline.
 * Build fills the worlds before the measurements and Dispose frees them afterwards. The worlds are
 * kept from one call to the next, so each step continues where the last one ended.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Moxa.Engine;

namespace EngineBenchmarks;

/// <summary>Measures a single frame of different worlds, from an empty one to a grown town.</summary>
[InProcess, MemoryDiagnoser]
public class Frames : IDisposable
{
    /// <summary>
    /// Changes its object's position in every frame, by the same sum that PlainArray does without
    /// an engine.
    /// </summary>
    private sealed class Swaying : Component
    {
        protected override void OnFrame(float seconds) => Transform.LocalPosition += new Vector3(seconds, 0, 0);
    }

    private readonly World _empty = new();
    private readonly World _thousand = new();
    private readonly Vector3[] _places = new Vector3[1000];
    private GrownTown? _town;

    [GlobalSetup]
    public void Build()
    {
        for (var i = 0; i < 1000; i++) _thousand.Create("thing").Add<Swaying>();
        // The constructor also plays a minute of town life, which therefore stays outside the
        // measured time.
        _town = new GrownTown();
    }

    [GlobalCleanup]
    public void Dispose()
    {
        _town?.Dispose();
        _thousand.Dispose();
        _empty.Dispose();
        GC.SuppressFinalize(this);
    }

    [Benchmark(Baseline = true, Description = "1000 positions in a plain array")]
    public void PlainArray()
    {
        for (var i = 0; i < _places.Length; i++) _places[i] += new Vector3(1 / 60f, 0, 0);
    }

    [Benchmark(Description = "an empty world")]
    public void Empty() => _empty.Step(1 / 60f);

    [Benchmark(Description = "1000 objects that move")]
    public void Thousand() => _thousand.Step(1 / 60f);

    [Benchmark(Description = "60 houses and 35 cats")]
    public void Town() => _town!.World.Step(1 / 60f);
}
