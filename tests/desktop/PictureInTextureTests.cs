/*
 * Checks what cameras draw into textures, by counting pixels according to their alpha. Each test
 * shows a world in a window of 64 by 64, counts, changes one thing and lets Graphics.Draw repeat
 * that camera alone before it counts again. The backgrounds are clear, so a pixel with any alpha
 * comes from the thing drawn.
 */
using System.Numerics;
using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Mesh = Moxa.Engine.Drawing.Mesh;

namespace DesktopTests;

public class PictureInTextureTests
{
    private sealed class Blur : Component, IPictureEffect
    {
        private static readonly ShaderProperty _direction = new("_direction");

        public void Apply(IGraphics graphics, Texture from, Texture onto)
        {
            var material = Moxa.Engine.Drawing.Shader.Find("Game/Blur").Plain;
            // One pixel to the side as a share of the width, so 1/64 for the texture of this test;
            // nothing goes up or down.
            material.Set(_direction, new Vector4(1f / from.Width, 0, 0, 0));
            graphics.Paint(from, onto, material);
        }
    }

    [WindowFact]
    public void A_camera_draws_a_thing_by_itself_into_a_texture_and_effects_change_it()
    {
        using var window = new GameWindow("texture", 64, 64);
        using var world = new World();
        // The tree stands above the camera's line of sight, so it has to be in the upper half of the texture, whose pixels come first.
        world.Create("Tree").Add(new ModelRenderer { Model = "Tree" }).Transform.Position = new(0, 0.5f, 16);
        var camera = world.Create("Eye")
            .Add(new Camera { IsStudio = true, Background = Moxa.Engine.Drawing.Color.Clear, Target = new("tree", 64, 64) });

        window.Show(world, frames: 2);
        var sharp = CountPixels(camera.Target!);
        camera.Object.Add<Blur>();
        window.Graphics.Draw(camera);
        var blurred = CountPixels(camera.Target!);

        Assert.InRange(sharp.SolidAbove, 500, 6000);
        Assert.Equal(0, sharp.SolidBelow);
        // A blur turns hard edges into half-clear pixels. The margin of 100 keeps a few stray ones
        // from passing for it.
        Assert.True(blurred.Soft > sharp.Soft + 100, $"{blurred} after {sharp}");
    }

    [WindowFact]
    public void The_wind_moves_a_mesh_as_far_as_its_second_texture_coordinates_say()
    {
        using var window = new GameWindow("wind", 64, 64);
        using var world = new World();
        var mesh = new Mesh();
        mesh.Vertices.AddRange([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)]);
        // Both triangles are listed in both windings, so the square shows from either side.
        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3, 0, 2, 1, 0, 3, 2]);
        mesh.Changed();
        world.Create("Leaf").Add(new MeshRenderer { Mesh = mesh });
        var camera = world.Create("Eye")
            .Add(new Camera { IsStudio = true, Background = Moxa.Engine.Drawing.Color.Clear, Target = new("leaf", 64, 64) });
        camera.Transform.Position = new(0, 0, -10);
        world.ShaderGlobals.Values.Set(new("_SwayTimer"), new Vector4(0.5f, 0, 0, 0));
        world.ShaderGlobals.Values.Set(new("_WindStrength"), new Vector4(1000, 0, 0, 0));

        window.Show(world, frames: 2);
        // The wind is already set, but without second coordinates the mesh stays in view.
        Assert.True(CountPixels(camera.Target!).SolidAbove > 0);
        // One for each of the four vertices. With them, the strength of 1000 carries the whole
        // square out of the picture.
        for (var i = 0; i < 4; i++) mesh.TextureCoordinates2.Add(new(1, 0));
        mesh.Changed();
        window.Graphics.Draw(camera);
        Assert.Equal(0, CountPixels(camera.Target!).SolidAbove);
    }

    private static (int SolidAbove, int SolidBelow, int Soft) CountPixels(Texture texture)
    {
        var image = TextureStore.RenderTargetOf(texture).Read();
        var (above, below, soft) = (0, 0, 0);
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                switch (Raylib.GetImageColor(image, x, y).A)
                {
                    // Row 0 is the top, so at a height of 64 the upper half is rows 0 to 31. Fully
                    // clear pixels count nowhere.
                    case 255 when y < image.Height / 2: above++; break;
                    case 255: below++; break;
                    case > 0: soft++; break;
                }
        // The image lies in native memory, which the garbage collector doesn't free.
        Raylib.UnloadImage(image);
        return (above, below, soft);
    }
}
