/*
 * Checks the engine's geometry: turning and parenting of transforms, rays against colliders, and
 * the stepping functions in Motion. The tests build objects in the World they inherit, set their
 * places and ask for positions or hits at once, without running a frame. Vectors are mostly
 * compared through Near, since rotations leave rounding errors. One case demands exact equality
 * instead, as it checks that the movement ends on its target.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Space;

namespace EngineTests;

public sealed class SpaceTests : WorldTest
{
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"Expected {expected}, got {actual}.");

    [Fact]
    public void Space_is_left_handed()
    {
        var cat = World.Create("cat").Transform;
        Near(Vector3.UnitZ, cat.Forward);
        cat.Euler = new Vector3(0, 90, 0);
        Near(Vector3.UnitX, cat.Forward);
        cat.Euler = new Vector3(90, 0, 0);
        Near(-Vector3.UnitY, cat.Forward);
    }

    [Theory]
    [InlineData(40, 225, 0)]
    [InlineData(350, 20, 300)]
    [InlineData(0, 0, 0)]
    [InlineData(90, 30, 0)]
    public void Angles_come_back_as_they_were_given(float nod, float turn, float tilt)
    {
        var angles = new Vector3(nod, turn, tilt);
        var back = Angles.FromRotation(Angles.ToRotation(angles));
        // Angles that differ by whole turns are the same, so the difference is folded first: 350
        // given and -10 returned differ by 360, whose remainder is 0.
        for (var axis = 0; axis < 3; axis++) Assert.Equal(0, MathF.IEEERemainder(angles[axis] - back[axis], 360), 0.05f);
    }

    [Fact]
    public void A_child_keeps_its_place_in_the_world_when_it_is_moved()
    {
        var house = World.Create("house").Transform;
        (house.Position, house.Euler, house.LocalScale) = (new Vector3(5, 0, 1), new Vector3(0, 90, 0), new Vector3(2));
        var cat = World.Create("cat").Transform;
        (cat.Position, cat.Euler) = (new Vector3(5, 0, 3), new Vector3(0, 30, 0));
        // The cat is 2 along world Z from the house. A turn of 90 degrees puts the house's own X
        // on world -Z, and its scale of 2 halves the distance, hence -1 on local X.
        cat.SetParent(house);
        Near(new Vector3(-1, 0, 0), cat.LocalPosition);
        Near(new Vector3(5, 0, 3), cat.Position);
        Near(new Vector3(0, 30, 0), cat.Euler);
        Near(Vector3.One, cat.Scale);
        house.Position = Vector3.Zero;
        Near(new Vector3(0, 0, 2), cat.Position);
        // Without keepWorldPlace the local values stay as they are and now count from the world's
        // origin, so the cat jumps from (0, 0, 2) to (-1, 0, 0).
        cat.SetParent(null, keepWorldPlace: false);
        Near(new Vector3(-1, 0, 0), cat.Position);
    }

    [Fact]
    public void A_ray_hits_the_nearest_box_on_the_layers_asked_for()
    {
        BoxCollider Box(string name, float z, string layer)
        {
            var o = World.Create(name);
            o.Transform.Position = new Vector3(0, 0, z);
            // Turned by 45 degrees, the box meets the ray with an edge, half a diagonal before its
            // centre: the cat at 10 is hit at about 9.293.
            o.Transform.Euler = new Vector3(0, 45, 0);
            o.Layer = Layers.Number(layer);
            return o.Add<BoxCollider>();
        }
        var glass = Box("glass", 5, "Ignore Raycast");
        var cat = Box("cat", 10, "Interactive");
        Box("house", 20, "Interactive");
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);
        Assert.Same(glass, World.Rays.Cast(ray)?.Collider);
        var hit = World.Rays.Cast(ray, mask: Layers.Mask("Interactive"));
        Assert.Same(cat, hit?.Collider);
        Near(new Vector3(0, 0, 10 - MathF.Sqrt(0.5f)), hit!.Value.Point);
        // The nearest edge, that of the glass, is at about 4.293, just out of reach.
        Assert.Null(World.Rays.Cast(ray, maxDistance: 4));

        var touched = new List<Collider>();
        // The top of the cat's box is at 0.5, so a sphere around height 1 with radius 0.6 reaches
        // 0.1 into it.
        World.Rays.Overlap(new Vector3(0, 1, 10), 0.6f, touched);
        Assert.Equal([cat], touched);
        cat.Enabled = false;
        Assert.Equal("house", World.Rays.Cast(ray, mask: Layers.Mask("Interactive"))?.Object.Name);
    }

    [Theory, InlineData(0, 3, true), InlineData(0, 4.5f, false), InlineData(2, 3, false), InlineData(2, 1, true)]
    public void A_ray_passes_over_a_roof_where_one_sees_past_it(float beside, float height, bool isHit)
    {
        var house = World.Create("house");
        house.Transform.Euler = new(0, 90, 0);
        house.Add(new BoxCollider { Relief = World.Resources.Load<Relief>("models/CatHouse6.BasePrefab") });
        var hit = World.Rays.Cast(new(new(-20, height, beside), Vector3.UnitX));
        // The ray starts at x = -20, so a hit counts only between x = -3 and 1. A miss is null,
        // which the pattern turns into false.
        Assert.Equal(isHit, hit is { Distance: > 17 and < 21 });
    }

    [Theory, InlineData(30), InlineData(144)]
    public void Damping_gets_there_without_overshooting_at_any_frame_rate(int framesPerSecond)
    {
        float at = 0, velocity = 0, before = -1;
        for (var frame = 0; frame < framesPerSecond; frame++)
        {
            // Checks both directions at once: a value below the last one has fallen back, one
            // above 10 has overshot. Starting with -1 lets the first check pass.
            Assert.InRange(at, before, 10);
            before = at;
            at = Motion.Damp(at, 10, ref velocity, 0.2f, 1f / framesPerSecond);
        }
        Assert.Equal(10, at, 0.01f);
    }

    [Fact]
    public void Moving_towards_something_lands_exactly_on_it()
    {
        var (at, target) = (new Vector3(0.1f, 0.2f, 0.3f), new Vector3(1.7f, 0, -3.3f));
        // The way is about 3.94 long and takes 57 steps of 0.07. The remaining steps show that it
        // stays on the target.
        for (var i = 0; i < 100; i++) at = Motion.MoveTowards(at, target, 0.07f);
        Assert.Equal(target, at);
    }
}
