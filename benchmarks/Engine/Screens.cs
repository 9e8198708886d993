/*
 * Measures work on one canvas, which Build loads and then runs for a second before the first
 * measurement. The methods share this canvas and its world, so each has to leave them as it found
 * them.
 */
using BenchmarkDotNet.Attributes;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;

namespace EngineBenchmarks;

/// <summary>Measures how long it takes to load, to lay out and to draw a screen with every kind of control.</summary>
[InProcess, MemoryDiagnoser]
public class Screens : IDisposable
{
    private readonly World _world = new();
    private SceneLoader _loader = null!;
    private SceneObject _canvas = null!;

    [GlobalSetup]
    public void Build()
    {
        _world.Scenes.Source = _loader = new SceneLoader(_world);
        _world.Scenes.Load("Components");
        _world.Run(1);
        _canvas = _world.Find("Components")!;
    }

    [GlobalCleanup]
    public void Dispose()
    {
        _world.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// The baseline is a whole step of the world, while the other methods call just the one job
    /// they measure.
    /// </summary>
    [Benchmark(Baseline = true, Description = "a frame in which nothing changes")]
    public void Still() => _world.Step(1 / 60f);

    [Benchmark(Description = "the picture")]
    public void Draw() => _world.Canvases.Draw();

    [Benchmark(Description = "all rows and columns anew")]
    public void Arrange() => Layout.Rebuild((RectTransform)_canvas.Transform);

    /// <summary>
    /// Destroying the button is part of the measured time. It keeps the canvas from growing with
    /// each call, which would make later calls slower.
    /// </summary>
    [Benchmark(Description = "one more button from its file")]
    public void Load() => _loader.Create("Button", _canvas).DestroyNow();

    [Benchmark(Description = "one more button as a copy")]
    public void Copy() => _canvas.InChildren<Button>()!.Object.Copy(_canvas).DestroyNow();
}
