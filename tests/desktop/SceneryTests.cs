using System.Numerics;
using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace DesktopTests;

public class SceneryTests
{
    [Fact]
    public void What_nobody_has_looked_at_for_long_is_drawn_when_somebody_looks_again()
    {
        using var window = new GameWindow("away", 64, 64);
        using var world = new World();
        world.Create("Tree").Add(new ModelRenderer { Model = "Tree" });
        var scenery = new Scenery();
        var (here, away) = (Matrix4x4.CreateScale(0.1f), Matrix4x4.CreateTranslation(100, 0, 0));

        bool IsDrawn(Matrix4x4 view)
        {
            scenery.Collect(world, view, Layers.All, Cast.All);
            return scenery.Batches.Exists(b => b.LastPass == scenery.Pass);
        }

        Assert.True(IsDrawn(here));
        for (var i = 0; i < 5000; i++) Assert.False(IsDrawn(away));
        Assert.True(IsDrawn(here));
    }
}
