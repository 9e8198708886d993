/*
 * Checks how LandMap joins the Mist components of a world into one darkness over the land, which
 * DarknessAt reads at a place. ShowDarkness has to run after a mist changes, and its result says
 * whether there was anything new. The thickness of a mist is the fourth number of its _MistColor.
 */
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
        // The centres run from x 2 to 18 and z -18 to 18, so squares 4 wide cover x 0 to 20 and z
        // -20 to 20. The left mist covers x -20 to 0, so the two share the edge at x 0.
        var right = world.Create("Right").Add(new Mist { Size = new(4, 4), Squares = [.. from x in Enumerable.Range(0, 5) from z in Enumerable.Range(0, 10) select new Vector2(x * 4 + 2, z * 4 - 18)] });
        left.Transform.Position = new(-10, 0, 0);

        Assert.True(land.ShowDarkness(world));
        Assert.Equal(1, land.DarknessAt(Vector3.Zero), 0.01f);              // where the two mists meet
        Assert.Equal(0, land.DarknessAt(new(30, 0, 0)));
        Assert.False(land.ShowDarkness(world));

        right.Material.Set(new("_MistColor"), new Vector4(0.1f, 0.1f, 0.3f, 0.5f));
        Assert.True(land.ShowDarkness(world));
        Assert.Equal(0.5f, land.DarknessAt(new(10, 0, 0)), 0.01f);
        Assert.Equal(1, land.DarknessAt(new(-10, 0, 0)), 0.01f);
    }

    [Fact]
    public void Darkness_that_is_lit_rolls_away_from_the_town()
    {
        using var world = new World();
        var land = new LandMap();
        // The centres lie at x 12 to 48. At a thickness of 0.7 the mist is still even; below that,
        // the places nearest the origin thin out first.
        var mist = world.Create("Mist").Add(new Mist { RollsBelow = 0.7f, Size = new(4), Squares = [.. from x in Enumerable.Range(3, 10) from z in Enumerable.Range(-5, 10) select new Vector2(x * 4, z * 4)] });
        Vector3 near = new(16, 0, 0), middle = new(30, 0, 0), far = new(44, 0, 0);

        Assert.Equal([0.7f, 0.7f, 0.7f], Thin(0.7f));
        var early = Thin(0.45f);
        Assert.True(early[0] < early[1] && early[1] <= early[2] && early[2] > 0.65f, string.Join(' ', early));
        var late = Thin(0.2f);
        Assert.True(late[0] == 0 && late[1] < 0.3f && late[2] > 0.3f, string.Join(' ', late));
        Assert.Equal([0, 0, 0], Thin(0));

        float[] Thin(float thickness)
        {
            mist.Material.Set(new("_MistColor"), new Vector4(0, 0, 0, thickness));
            land.ShowDarkness(world);
            // Two decimals are enough here, and let the even cases be compared exactly.
            return [.. new[] { near, middle, far }.Select(place => MathF.Round(land.DarknessAt(place), 2))];
        }
    }
}
