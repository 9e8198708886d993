/*
 * Loads the town through the engine's own scene loader, adds a stroller to each agent and watches
 * them for ten simulated minutes. Here all active box colliders count as walls, not just the
 * house.
 */
using System.Numerics;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;

namespace EngineTests;

public sealed class SmallTownTests : WorldTest
{
    [Fact]
    public void Five_cats_stroll_for_ten_minutes_and_none_goes_through_a_wall_or_gets_stuck()
    {
        World.Scenes.Source = new SceneLoader(World);
        World.Scenes.Load("SmallTown");
        Frame();
        foreach (var agent in World.Active<NavAgent>()) agent.Object.Add<Stroller>();
        var cats = World.Active<Stroller>();
        Assert.Equal(5, cats.Count);
        // Makes sure that the house blocks the way for navigation, and that the cats don't miss it
        // by luck.
        Assert.NotNull(World.Find("House")!.Get<NavObstacle>());
        for (var frame = 0; frame < 10 * 60 * 50; frame++)
        {
            Frame();
            foreach (var wall in World.Active<BoxCollider>())
                foreach (var cat in cats)
                {
                    // The box's middle may lie off its object, so it's subtracted before comparing
                    // with half the sides. Height doesn't count.
                    var offset = Vector3.Abs(wall.Transform.ToLocal(cat.Transform.Position) - wall.Center);
                    Assert.False(offset.X < wall.Size.X / 2 && offset.Z < wall.Size.Z / 2, $"{cat.Object.Name} is in {wall.Object.Name}.");
                }
        }
        foreach (var cat in cats) Assert.InRange(cat.Walks, 50, 200);
    }
}
