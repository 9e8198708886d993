using System.Numerics;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace DesktopTests;

public class DarknessTests
{
    [Fact]
    public void Pieces_of_darkness_that_touch_become_one_and_fade_by_themselves()
    {
        using var world = new World();
        var land = new LandMap();
        var left = world.Create("Left").Add(new Mist { Size = new(20, 40) });
        var right = world.Create("Right").Add(new Mist { Size = new(4, 4), Squares = [.. from x in Enumerable.Range(0, 5) from z in Enumerable.Range(0, 10) select new Vector2(x * 4 + 2, z * 4 - 18)] });
        left.Transform.Position = new(-10, 0, 0);

        Assert.True(land.ShowDarkness(world));
        Assert.Equal(1, land.DarknessAt(Vector3.Zero), 0.01f);              // where they meet
        Assert.Equal(0, land.DarknessAt(new(30, 0, 0)));
        Assert.False(land.ShowDarkness(world));

        right.Material.Set(new("_MistColor"), new Vector4(0.1f, 0.1f, 0.3f, 0.5f));
        Assert.True(land.ShowDarkness(world));
        Assert.Equal(0.5f, land.DarknessAt(new(10, 0, 0)), 0.01f);
        Assert.Equal(1, land.DarknessAt(new(-10, 0, 0)), 0.01f);
    }
}
