using System.Numerics;
using EngineTests.SmallTown;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;

namespace EngineBenchmarks;

/// <summary>The small town of the tests when it has grown: 60 houses and 35 cats on the move.</summary>
internal sealed class GrownTown : IDisposable
{
    private const int Houses = 60;
    private const int Cats = 35;

    public GrownTown()
    {
        using var file = typeof(GrownTown).Assembly.GetManifestResourceStream("SmallTown.xml")!;
        new SceneLoader(World, typeof(Stroller).Assembly).Fill(new SceneFile("SmallTown.xml", file));
        World.Find("Land")!.Get<NavGround>()!.Size = new Vector2(62);
        for (var i = 1; i < Houses; i++) Copy("House", new Vector3(i % 8 * 7.5f - 27, 0, i / 8 * 7.5f - 27));
        for (var i = 5; i < Cats; i++) Copy("CatLucky", new Vector3(i % 8 * 7.5f - 23, 0, i / 8 * 7.5f - 23));
        // Everybody has left home, and the compiler has seen every path.
        World.Run(seconds: 60);
    }

    public World World { get; } = new() { Report = e => throw new InvalidOperationException("The town is broken.", e) };

    public void Dispose() => World.Dispose();

    private void Copy(string name, Vector3 place) => World.Find(name)!.Copy().Transform.Position = place;
}
