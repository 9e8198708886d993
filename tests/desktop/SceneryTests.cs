/*
 * Checks what Scenery.Collect puts into its batches, and which textures a Painter then loads for
 * them. A batch can stay in the list after its objects have left the view, so the tests look only
 * at batches whose LastPass equals the scenery's current Pass. Most views are plain matrices
 * instead of cameras: a scale sets how large things appear, and a translation moves them out of
 * sight. The local functions wrap one such pass, so that a test can repeat it under other
 * conditions and compare the results.
 */
using System.Numerics;
using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace DesktopTests;

public class SceneryTests
{
    [WindowFact]
    public void An_object_that_was_long_out_of_view_is_drawn_when_it_is_visible_again()
    {
        using var window = new GameWindow("away", 64, 64);
        using var world = new World();
        world.Create("Tree").Add(new ModelRenderer { Model = "Tree" });
        var scenery = new Scenery(window.Graphics.Textures);
        // The first view keeps the origin, where the tree stands, in the middle. The second moves
        // it to x = 100, far outside the visible range of -1 to 1.
        var (here, away) = (Matrix4x4.CreateScale(0.1f), Matrix4x4.CreateTranslation(100, 0, 0));

        bool IsDrawn(Matrix4x4 view)
        {
            scenery.Collect(world, view, height: 64, Layers.All, Cast.All);
            return scenery.Batches.Exists(b => b.LastPass == scenery.Pass);
        }

        Assert.True(IsDrawn(here));
        // Thousands of passes without the tree give the scenery time to drop whatever it keeps for
        // unseen objects. The last check fails if the tree doesn't come back after that.
        for (var i = 0; i < 5000; i++) Assert.False(IsDrawn(away));
        Assert.True(IsDrawn(here));
    }

    [WindowFact]
    public void No_tree_stands_in_a_house_that_was_long_out_of_view()
    {
        using var window = new GameWindow("tree", 64, 64);
        using var world = new World();
        using var elsewhere = new World();
        var nature = world.Create("Nature").Add(new Scatter { List = "Nature" });
        var house = world.Create("House").Add(new ModelRenderer { Model = "HealingTent.BasePrefab" });
        // Puts the house exactly on a tree of the scatter, so that the count depends on whether
        // that tree is left out.
        house.Transform.Position = nature.Read().First(plant => plant.Model == "Tree").Place.Translation;
        var (scenery, land, view) = (new Scenery(window.Graphics.Textures), new LandMap(), Matrix4x4.CreateScale(0.01f));

        int CountShown()
        {
            scenery.CheckStaticScene(world, land);
            scenery.Collect(world, view, height: 64, Layers.All, Cast.All);
            // Adds up the places over all levels of detail, so that a plant counts whichever level
            // it is drawn with.
            return scenery.Batches.Where(b => b.LastPass == scenery.Pass)
                .Sum(b => Enumerable.Range(0, b.Part.Levels.Count).Sum(level => b.PlacesAt(level).Length));
        }

        var before = CountShown();
        // Collecting an empty world makes everything in the first world unseen without changing
        // it. An equal count afterwards means that the trees left out for the house haven't come
        // back.
        for (var i = 0; i < 5000; i++) scenery.Collect(elsewhere, view, height: 64, Layers.All, Cast.All);
        Assert.Equal(before, CountShown());
    }

    [WindowFact]
    public void A_house_that_fades_lets_the_clouds_behind_it_shine_through_and_keeps_its_shadow()
    {
        using var window = new GameWindow("faint", 64, 64);
        using var world = new World();
        var house = world.Create("House").Add(new ModelRenderer { Model = "HealingTent.BasePrefab" });
        var scenery = new Scenery(window.Graphics.Textures);

        List<Batch> Draw(float opacity, Cast cast)
        {
            house.Opacity = opacity;
            scenery.Collect(world, Matrix4x4.CreateScale(0.01f), height: 64, Layers.All, cast);
            return scenery.Batches.FindAll(b => b.LastPass == scenery.Pass);
        }

        // Doubled to compare with Batch.Turn, which sets the drawing order. A solid house must
        // come before the clouds, a faded one after them, or they couldn't shine through it.
        var clouds = Shader.Find("Game/NightClouds").Queue * 2;
        Assert.All(Draw(1, Cast.All), b => Assert.True(b.Turn < clouds));
        var faint = Draw(0.5f, Cast.All);
        // Assert.All passes on an empty list, so first make sure that the faded house is drawn at
        // all.
        Assert.NotEmpty(faint);
        Assert.All(faint, b => Assert.True(b.Turn > clouds && b.Material.GetFloat(new("_Alpha")) == 0.5f));
        Assert.Empty(Draw(0, Cast.All));
        // At opacity 0 the house is gone from the camera's pass, but it must still be collected
        // for the static shadows.
        Assert.NotEmpty(Draw(0, Cast.StaticShadows));
    }

    [WindowFact]
    public void The_smaller_a_tree_is_on_the_screen_the_fewer_triangles_it_has()
    {
        using var window = new GameWindow("far", 64, 64);
        using var world = new World();
        var tree = world.Create("Tree").Add(new ModelRenderer { Model = "Tree" });
        var scenery = new Scenery(window.Graphics.Textures);
        // This view looks along negative Z and shows distances from 1 to 1000, so the tree is
        // placed at -distance, and the distances below must stay in that range.
        var look = Matrix4x4.CreatePerspectiveFieldOfView(0.5f, 1, 1, 1000);

        int CountTriangles(float distance, int height)
        {
            tree.Transform.Position = new(0, 0, -distance);
            scenery.Collect(world, look, height, Layers.All, Cast.All);
            // Count holds the corners of a level, three for each triangle. Two places at a level
            // with 300 corners give 2 * 300 / 3 = 200 triangles.
            return scenery.Batches.Where(b => b.LastPass == scenery.Pass)
                .Sum(b => b.Part.Levels.Select((level, i) => b.PlacesAt(i).Length * level.Count / 3).Sum());
        }

        var (near, middle, far) = (CountTriangles(10, 1000), CountTriangles(100, 1000), CountTriangles(800, 1000));
        Assert.Equal(scenery.ModelOf("Tree").Parts.Sum(part => part.Levels[0].Count / 3), near);
        Assert.True(near > middle && middle > far && far > 0, $"{near}, {middle}, {far}");
        // Half the distance on half the height gives the same size in pixels (500 / 50 = 1000 /
        // 100), so the same levels must be chosen.
        Assert.Equal(middle, CountTriangles(50, 500));
    }

    [WindowFact]
    public void The_large_texture_of_a_cat_is_kept_only_while_the_camera_is_close()
    {
        using var window = new GameWindow("coat", 64, 64);
        using var world = new World();
        world.Create("Cat").Add(new ModelRenderer { Model = "CatLucky" });
        var scenery = new Scenery(window.Graphics.Textures);
        var painter = new Painter(window.Graphics.Textures) { WaitsForTextures = true };
        var skins = scenery.ModelOf("CatLucky").Parts.Select(p => p.Skin).OfType<Skin>().ToArray();
        // Without spare room the store keeps no texture for later, so the last look can show that
        // the large one is dropped.
        window.Graphics.Textures.SpareBytes = 0;

        void Look(int height)
        {
            // The shadow pass sees the cat from nearer than the camera does, but that must not load the large texture.
            scenery.Collect(world, Matrix4x4.CreateScale(0.5f), height, Layers.All, Cast.MovingShadows);
            scenery.Collect(world, Matrix4x4.CreateScale(0.1f), height, Layers.All, Cast.All);
            painter.Draw(scenery, world.ShaderGlobals, shadowMap: false);
            // The pass number serves as the clock, so time moves on with each look and the test
            // needn't wait.
            window.Graphics.Textures.EndFrame(time: scenery.Pass);
        }

        Assert.Equal(2, skins.Length);
        Look(height: 800);
        // The shadow pass has five times the camera's scale. If it counted, a height of 800 would
        // act like 4000 here.
        Assert.All(skins, s => Assert.True(s is { Small.Handle: not null, Whole.Handle: null }));
        Look(height: 2400);
        Assert.All(skins, s => Assert.NotNull(s.Middle.Handle));
        Assert.Contains(skins, s => s.Whole.Handle is null);
        Look(height: 4800);
        Assert.All(skins, s => Assert.NotNull(s.Whole.Handle));
        painter.WaitsForTextures = false;
        Look(height: 4800);
        // The look before this one has already run the path without waiting, so only a steady
        // frame is measured, and that must allocate nothing.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Look(height: 4800);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Look(height: 800);
        Assert.All(skins, s => Assert.Null(s.Whole.Handle));
    }
}
