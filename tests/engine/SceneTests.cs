/*
 * Checks the order in which scenes are loaded, held back, unloaded and refused. The test is its
 * own scene source: Fill makes two witnesses named after the scene, or throws for the scene
 * nowhere. Load only lists the scene; filling it and destroying the old one wait for a frame.
 */
using Moxa.Engine;

namespace EngineTests;

public sealed class SceneTests : WorldTest, ISceneSource
{
    public SceneTests() => World.Scenes.Source = this;

    void ISceneSource.Fill(Scene scene, World world)
    {
        if (scene.Name == "nowhere") throw new FileNotFoundException("There is no scene nowhere.");
        for (var i = 1; i <= 2; i++) world.Create(scene.Name + i).Add<Witness>();
    }

    [Fact]
    public void A_single_load_destroys_all_before_it_creates_anything()
    {
        World.Scenes.Load("old");
        Frame();
        Assert.Equal("old1.created old2.created old1.enabled old2.enabled old1.started old2.started old1.frame old2.frame old1.late old2.late", Read());
        var kept = World.Create("kept");
        // Without this, the single load below would destroy the object with the old scene.
        World.Scenes.Keep(kept);
        World.Scenes.Load("new");
        Frame();
        // Only the beginning is compared, because the new objects' other hooks follow in the same
        // frame.
        Assert.StartsWith("old1.disabled old1.destroyed old2.disabled old2.destroyed new1.created new2.created",
            Read(), StringComparison.Ordinal);
        Assert.True(kept.IsAlive);
    }

    [Fact]
    public void An_additive_scene_is_listed_at_once_and_can_be_held_back()
    {
        World.Scenes.Load("town");
        Frame();
        var load = World.Scenes.Load("moon", additive: true, hold: true);
        Assert.Same(load.Scene, World.Scenes.All[^1]);
        Frame();
        // A frame has passed, but a held scene waits for Activate and one more frame.
        Assert.False(load.Scene.IsLoaded);
        load.Activate();
        Frame();
        Assert.True(load.Task.IsCompletedSuccessfully);
        Assert.Equal("town", World.Scenes.Active.Name);
        var cat = load.Scene.Roots[0];
        // The move makes the cat a root of the town, so it outlives the unloading of the moon.
        SceneSet.Move(cat, World.Scenes.Active);
        World.Scenes.Unload(load.Scene);
        Assert.True(cat.IsAlive);
        Assert.Equal("town1 town2 moon1", string.Join(' ', World.Scenes.Active.Roots.Select(r => r.Name)));
    }

    [Fact]
    public void A_scene_that_does_not_exist_fails_its_load_and_leaves_the_others()
    {
        var load = World.Scenes.Load("nowhere", additive: true);
        Frame();
        // The task wraps the exception of Fill in an AggregateException.
        Assert.IsType<FileNotFoundException>(load.Task.Exception?.InnerException);
        // The failed scene is taken off the list again; the one left is what the world began with.
        Assert.Single(World.Scenes.All);
    }
}
