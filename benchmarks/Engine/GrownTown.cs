/*
 * Builds its world in the constructor: it loads the scene, enlarges the ground, fills up houses
 * and cats with copies, and lets the cats walk for a minute. The cats get their Stroller only
 * after copying, so that old and new ones each receive one.
 */
using System.Numerics;
using EngineTests;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;

namespace EngineBenchmarks;

/// <summary>The test scene "SmallTown", enlarged to 60 houses and 35 walking cats.</summary>
internal sealed class GrownTown : IDisposable
{
    private const int Houses = 60;
    private const int Cats = 35;

    public GrownTown()
    {
        World.Scenes.Source = new SceneLoader(World);
        World.Scenes.Load("SmallTown");
        World.Step(0);
        World.Find("Land")!.Get<NavGround>()!.Size = new Vector2(88);
        // Obstacles of the scene count towards the 60. Copies stand in rows of eight: number 10
        // gets column 2 and row 1, so x = -12 and z = -19.5.
        for (var i = World.Active<NavObstacle>().Count; i < Houses; i++)
            Copy("House", new Vector3(i % 8 * 7.5f - 27, 0, i / 8 * 7.5f - 27));
        for (var i = World.Active<NavAgent>().Count; i < Cats; i++) Copy("CatLucky", new Vector3(i % 8 * 7.5f - 23, 0, i / 8 * 7.5f - 23));
        foreach (var cat in World.Active<NavAgent>()) cat.Object.Add<Stroller>();
        // After this, all cats have left home and all code is compiled.
        World.Run(seconds: 60);
    }

    public World World { get; } = new() { Report = e => throw new InvalidOperationException("The town is broken.", e) };

    public void Dispose() => World.Dispose();

    private void Copy(string name, Vector3 place) => World.Find(name)!.Copy().Transform.Position = place;
}
