/*
 * Checks the choices by which the drawing saves work: effects are left out where no darkness is
 * near, and parts of models are marked as plain. The first test draws the same scene with and
 * without the saving and compares the pictures byte by byte; the others read the flags IsInLight
 * and IsPlain.
 */
using System.Numerics;
using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Raylib_cs;

namespace DesktopTests;

public class SkippedEffectsTests
{
    private const int Size = 200;

    [WindowFact]
    public void Effects_that_are_skipped_in_the_light_are_not_missed()
    {
        using var window = new GameWindow("light", 64, 64);
        using var world = new World();
        // Places the four models in a row around the origin, at x = -7.5, -2.5, 2.5 and 7.5.
        foreach (var (i, model) in new[] { "HealingTent.BasePrefab", "Tree", "Fountain", "CatLucky" }.Index())
            world.Create(model).Add(new ModelRenderer { Model = model }).Transform.Position = new(i * 5 - 7.5f, 0, 0);
        var camera = world.Create("Eye").Add(new Camera { Target = new("light", Size, Size) });
        camera.Transform.Position = new(0, 12, -20);
        // The direction is the camera's position negated, so it looks straight at the origin.
        camera.Transform.Rotation = Angles.LookRotation(new(0, -12, 20));
        // At a sharpness below 1, the game draws as on a machine without a graphics card, and skips effects.
        window.Graphics.Sharpness = 0.99f;

        var light = Draw();
        var mist = world.Create("Mist").Add(new Mist { Size = new(60) });
        // This darkness is too thin to be seen, but thick enough that the game no longer skips effects.
        SetThickness(0.0045f);
        world.ShaderGlobals.Values.Set(new("_LightsMinTreshold"), 0.9999f);
        Assert.InRange(Difference(light, Draw()), 0, 2);
        // The counter-check: full darkness must change the picture clearly. Otherwise the small
        // difference above could just mean that the mist isn't drawn at all.
        SetThickness(1);
        Assert.InRange(Difference(light, Draw()), 50, 255);

        void SetThickness(float thickness) => mist.Material.Set(new("_MistColor"), new Vector4(0, 0, 0, thickness));

        byte[] Draw()
        {
            window.Graphics.Draw(camera);
            var image = TextureStore.RenderTargetOf(camera.Target!).Read();
            // Three bytes for each pixel, row by row, without alpha. In a picture 200 wide, pixel
            // 205 is x = 5, y = 1 and fills the bytes 615 to 617.
            var colors = new byte[image.Width * image.Height * 3];
            for (var i = 0; i < colors.Length / 3; i++)
            {
                var color = Raylib.GetImageColor(image, i % image.Width, i / image.Width);
                (colors[i * 3], colors[i * 3 + 1], colors[i * 3 + 2]) = (color.R, color.G, color.B);
            }
            // The garbage collector doesn't know the image's memory, so it must be freed by hand,
            // after the last pixel is read.
            Raylib.UnloadImage(image);
            return colors;
        }
    }

    [WindowTheory]
    [InlineData(0, true)]
    [InlineData(30, false)]         // in the dusk at the edge of the darkness
    [InlineData(45, false)]
    public void Only_what_stands_far_from_the_darkness_is_drawn_without_it(float x, bool isInLight)
    {
        using var window = new GameWindow("dusk", 64, 64);
        using var world = new World();
        world.Create("Tree").Add(new ModelRenderer { Model = "Tree" }).Transform.Position = new(x, 0, 0);
        // The three cases put the tree 50, 20 and 5 away from the position of the darkness.
        world.Create("Mist").Add(new Mist { Size = new(20, 120) }).Transform.Position = new(50, 0, 0);
        var (scenery, land) = (new Scenery(window.Graphics.Textures), new LandMap());
        // Must run before Collect, which gets the same land map and needs it to tell light from
        // darkness.
        scenery.CheckStaticScene(world, land);

        scenery.Collect(world, Matrix4x4.CreateScale(0.01f), height: 64, Layers.All, Cast.All, land);
        Assert.All(scenery.Batches.Where(b => b.LastPass == scenery.Pass), batch => Assert.Equal(isInLight, batch.IsInLight));
    }

    [WindowFact]
    public void Only_leaves_and_running_water_show_strokes()
    {
        using var window = new GameWindow("strokes", 64, 64);
        var scenery = new Scenery(window.Graphics.Textures);
        Assert.All(["Tree", "Fountain"], model => Assert.Contains(scenery.ModelOf(model).Parts, part => !part.IsPlain));
        Assert.All(scenery.ModelOf("TownHall.BasePrefab").Parts, part => Assert.True(part.IsPlain));
    }

    /// <summary>
    /// Returns the largest gap between two bytes at the same place, so one wrong pixel is enough to
    /// fail. Bytes are subtracted as int and can't wrap around: 10 and 200 give 190.
    /// </summary>
    private static int Difference(byte[] one, byte[] other) => one.Zip(other, (a, b) => Math.Abs(a - b)).Max();
}
