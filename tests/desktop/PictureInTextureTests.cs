using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;

namespace DesktopTests;

public class PictureInTextureTests
{
    private sealed class Blur : Component, IPictureEffect
    {
        private static readonly ShaderProperty _direction = new("_direction");

        public void Apply(IGraphics graphics, Texture from, Texture onto)
        {
            var material = Moxa.Engine.Drawing.Shader.Find("Game/Blur").Plain;
            material.Set(_direction, new System.Numerics.Vector4(1f / from.Width, 0, 0, 0));
            graphics.Paint(from, onto, material);
        }
    }

    [Fact]
    public void A_camera_draws_a_thing_by_itself_into_a_texture_and_effects_change_it()
    {
        using var window = new GameWindow("texture", 64, 64);
        using var world = new World();
        // It stands above the line of sight, so it has to be in the upper half, which comes first.
        world.Create("Tree").Add(new ModelRenderer { Model = "Tree" }).Transform.Position = new(0, 0.5f, 16);
        var camera = world.Create("Eye")
            .Add(new Camera { IsStudio = true, Background = Moxa.Engine.Drawing.Color.Clear, Target = new("tree", 64, 64) });

        window.Show(world, frames: 2);
        var sharp = CountClearness(camera.Target!);
        camera.Object.Add<Blur>();
        window.Graphics.Draw(camera);
        var blurred = CountClearness(camera.Target!);

        Assert.InRange(sharp.SolidAbove, 500, 6000);
        Assert.Equal(0, sharp.SolidBelow);
        Assert.True(blurred.Soft > sharp.Soft + 100, $"{blurred} after {sharp}");
    }

    private static (int SolidAbove, int SolidBelow, int Soft) CountClearness(Texture texture)
    {
        var image = TextureStore.RenderTargetOf(texture).Read();
        var (above, below, soft) = (0, 0, 0);
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                switch (Raylib.GetImageColor(image, x, y).A)
                {
                    case 255 when y < image.Height / 2: above++; break;
                    case 255: below++; break;
                    case > 0: soft++; break;
                }
        Raylib.UnloadImage(image);
        return (above, below, soft);
    }
}
