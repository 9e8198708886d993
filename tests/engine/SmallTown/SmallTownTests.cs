/*
 * Loads a town from a scene file embedded in the test assembly and lets its cats stroll for ten
 * simulated minutes. The strollers come with the file, so the loader is given their assembly.
 * After each frame no cat may be inside the house.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Space;
using Xunit;

namespace EngineTests.SmallTown;

public sealed class SmallTownTests : WorldTest, ISceneSource
{
    void ISceneSource.Fill(Scene scene, World world)
    {
        var loader = new SceneLoader(world, typeof(Stroller).Assembly);
        using var file = typeof(SmallTownTests).Assembly.GetManifestResourceStream("SmallTown.xml")!;
        // The stream is closed when this method returns, so the loader has to be done with it by
        // then.
        loader.Fill(new SceneFile("SmallTown.xml", file));
    }

    [Fact]
    public void Five_cats_stroll_for_ten_minutes_and_none_goes_through_a_wall_or_gets_stuck()
    {
        World.Scenes.Source = this;
        World.Scenes.Load("SmallTown");
        Frame();
        var house = World.Find("House")!.Get<BoxCollider>()!;
        var cats = World.Active<Stroller>();
        Assert.Equal(5, cats.Count);
        // 50 frames of 0.02 s are a second, which makes 30000 frames.
        for (var frame = 0; frame < 10 * 60 * 50; frame++)
        {
            Frame();
            foreach (var cat in cats)
            {
                var offset = Vector3.Abs(house.Transform.ToLocal(cat.Transform.Position) - house.Center);
                Assert.False(offset.X < house.Size.X / 2 && offset.Z < house.Size.Z / 2, $"{cat.Object.Name} is in the house.");
            }
        }
        // In 600 s this is a walk every 3 to 12 s. A cat that is stuck stays below 50.
        foreach (var cat in cats) Assert.InRange(cat.Walks, 50, 200);
    }
}
