/*
 * Checks two kinds of sway by stepping them through simulated time: a value that swings around
 * zero, and tree vertices whose share in the sway comes from their height.
 */
using Game.Gameboard;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace ClientTests;

public sealed class SwayTests
{
    [Fact]
    public void A_floating_thing_sways_to_both_sides_and_rests()
    {
        var sway = new ModifyValue(new() { IsActive = true, MinValue = 5, MaxValue = 5, PhaseDuration = 1 }, 0, -2, 1);
        var (value, seen) = (0f, new List<float>());
        for (var i = 0; i < 42; i++)
        {
            sway.Evaluate(0.1f, ref value);
            seen.Add(value);
        }
        Assert.Equal((5, -5), (MathF.Round(seen.Max(), 2), MathF.Round(seen.Min(), 2)));
        Assert.Equal(0, value, 2);

        // Without IsActive even a step of 10 seconds adds nothing.
        new ModifyValue(new() { MinValue = 5, MaxValue = 5 }, 0, 1).Evaluate(10, ref value);
        Assert.Equal(0, value, 2);
    }

    [Fact]
    public void A_tree_sways_more_the_higher_it_is()
    {
        using var world = new World(DateTimeOffset.UnixEpoch);
        var tree = world.Create("Tree");
        var mesh = new Mesh();
        mesh.Vertices.AddRange([new(0, 1, 0), new(0, 5, 0), new(1, 2, 0)]);
        mesh.Changed();
        world.Create("Crown", tree).Add(new MeshRenderer { Mesh = mesh });
        tree.Add<TestTree>();
        world.Run(seconds: 0.1);
        // The weight is the height scaled between the lowest and highest vertex: of heights 1 to
        // 5, height 2 gets (2 - 1) / (5 - 1) = 0.25.
        Assert.Equal([new(0, 0), new(1, 0), new(0.25f, 0)], mesh.TextureCoordinates2);
    }
}
