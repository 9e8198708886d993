/*
 * Checks that agents find their way round obstacles, each other and soft obstacles, and that they
 * stand still where there is no way. The constructor lays out the land with one turned house in
 * the middle, and tests that don't want it there disable or move it. A cat gets a destination,
 * frames of 0.02 s are run, and then its position and HasArrived are checked. Changes of an
 * obstacle are seen by Nearest at once, whereas a path stays pending until frames have run.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;

namespace EngineTests;

public sealed class NavigationTests : WorldTest
{
    private readonly NavObstacle _house;

    public NavigationTests()
    {
        World.Create("land").Add(new NavGround { Size = new Vector2(24, 20) });
        var house = World.Create("house");
        house.Transform.Euler = new Vector3(0, 30, 0);
        house.Add(new BoxCollider { Size = new Vector3(6, 3, 4) });
        // The obstacle gets no size here. The tests expect it to have that of the box.
        _house = house.Add<NavObstacle>();
    }

    private NavAgent Cat(float x, float z)
    {
        var cat = World.Create("cat");
        cat.Transform.Position = new Vector3(x, 0, z);
        return cat.Add(new NavAgent { Speed = 2 });
    }

    private bool IsInside(Vector3 point)
    {
        // Local space undoes the turn of the house, so half the box's sides, 3 and 2, can be
        // compared directly. Height is ignored. A point 2.1 from the middle along the world's z is
        // inside: 1.82 along the local z and 1.05 along x.
        var local = Vector3.Abs(_house.Transform.ToLocal(point));
        return local.X < 3 && local.Z < 2;
    }

    /// <summary>
    /// The pending path has to be ruled out, because a new destination has no result yet. A
    /// complete path rules out a cat that was given no way at all.
    /// </summary>
    private static bool HasArrived(NavAgent cat) => !cat.IsPathPending && cat.IsPathComplete && cat.RemainingDistance < 0.15f;

    [Fact]
    public void A_cat_walks_round_the_house_and_arrives()
    {
        var cat = Cat(-6, 0);
        cat.Destination = new Vector3(6, 0, 0);
        Assert.True(cat.IsPathPending);
        var frames = 0;
        for (; !HasArrived(cat); frames++)
        {
            Frame();
            Assert.False(IsInside(cat.Transform.Position));
            // Ends the loop if the cat never arrives: 600 frames are 12 s.
            Assert.InRange(frames, 0, 600);
        }
        // HasArrived is already true 0.15 before the goal. One more second lets the cat reach it
        // and stop.
        Frame(50);
        Assert.True(Vector3.Distance(cat.Transform.Position, cat.Destination) < 0.02f);
        Assert.Equal(Vector3.Zero, cat.Velocity);
        Assert.InRange(frames * 0.02f, 6, 9);       // a little more than 12 units, at 2 units a second
    }

    [Fact]
    public void A_house_that_is_lifted_leaves_the_ground_free_at_once()
    {
        // The nearest edge is 2 away from the middle, so a radius of 1 finds nothing and one of 5
        // finds a point beside the house.
        Assert.Null(World.Navigation.Nearest(Vector3.Zero, 1));
        var beside = World.Navigation.Nearest(Vector3.Zero, 5)!.Value;
        Assert.InRange(beside.Length(), 2, 2.5f);       // half the house's width, and a small margin
        _house.Enabled = false;
        Assert.Equal(Vector3.Zero, World.Navigation.Nearest(Vector3.Zero, 1));
        _house.Enabled = true;
        _house.Transform.Position = new Vector3(6, 0, 0);
        Assert.Equal(Vector3.Zero, World.Navigation.Nearest(Vector3.Zero, 1));
        Assert.Null(World.Navigation.Nearest(_house.Transform.Position, 1));
    }

    [Fact]
    public void A_house_built_across_the_way_is_walked_round_and_one_built_on_a_cat_is_left()
    {
        _house.Enabled = false;
        var cat = Cat(-8, 0);
        cat.Destination = new Vector3(8, 0, 0);
        // In this second the cat walks at most 2 units, to x = -6. The turned house reaches to
        // about x = -3.6, so it rises in front of the cat and not on it.
        Frame(50);
        _house.Enabled = true;
        for (var frame = 0; frame < 600; frame++)
        {
            Frame();
            Assert.False(IsInside(cat.Transform.Position));
        }
        Assert.True(HasArrived(cat));
        // Now the cat begins inside the house, so this walk isn't checked with IsInside. It only
        // has to get out and arrive.
        _house.Transform.Position = cat.Transform.Position;
        cat.Destination = new Vector3(-8, 0, 0);
        Frame(700);
        Assert.True(HasArrived(cat));
    }

    [Fact]
    public void Two_cats_avoid_each_other_and_one_that_sleeps()
    {
        NavAgent[] cats = [Cat(-5, 6), Cat(5, 6)];
        // The sleeper has no destination and lies on the straight line between the other two. Its
        // place is read once, so it counts as an obstacle at that spot.
        var sleeper = Cat(-2, 6).Transform.Position;
        (cats[0].Destination, cats[1].Destination) = (cats[1].Transform.Position, cats[0].Transform.Position);
        var nearest = float.MaxValue;
        for (var frame = 0; frame < 400; frame++)
        {
            Frame();
            nearest = MathF.Min(nearest, Vector3.Distance(cats[0].Transform.Position, cats[1].Transform.Position));
            foreach (var cat in cats) nearest = MathF.Min(nearest, Vector3.Distance(cat.Transform.Position, sleeper));
        }
        Assert.All(cats, cat => Assert.True(HasArrived(cat)));
        // The lower bound shows that nobody was run into, the upper one that they did pass close
        // by and took no wide detour.
        Assert.InRange(nearest, 0.5f, 1.5f);
    }

    [Fact]
    public void A_crowd_gets_round_the_corner_of_a_house()
    {
        // They start only 0.1 apart, and each heads for its own mirrored place: the one at x =
        // -6.4 goes to 6.4. So they crowd at the same corner and again at the goal.
        var cats = Enumerable.Range(0, 8).Select(i => Cat(-6 - i * 0.1f, i % 3 * 0.1f)).ToList();
        foreach (var cat in cats) cat.Speed = 5;
        foreach (var cat in cats) cat.Destination = cat.Transform.Position with { X = -cat.Transform.Position.X };
        // That is 24 s for a way of about 3 s, which leaves time for pushing but not for getting
        // stuck.
        Frame(1200);
        Assert.All(cats, cat => Assert.True(HasArrived(cat), $"One is still at {cat.Transform.Position}."));
    }

    [Fact]
    public void A_cat_walks_round_a_tree_but_through_a_hedge_without_a_gap()
    {
        _house.Enabled = false;
        World.Create("tree").Add(new NavSoftObstacles { Circles = [(Vector3.Zero, 1)] });
        Assert.InRange(Walk(), 1, 2);
        // Circles of radius 1 stand 1 apart from z = -12 to 12, longer than the land is wide. With
        // no way round, the cat has to go through: soft obstacles are avoided but don't block.
        World.Create("hedge").Add(new NavSoftObstacles { Circles = [.. Enumerable.Range(-12, 25).Select(z => (new Vector3(0, 0, z), 1f))] });
        Assert.InRange(Walk(), 0, 0.5f);

        // Lets a cat walk across the land, and returns its smallest distance to the tree.
        float Walk()
        {
            var cat = Cat(-6, 0);
            cat.Destination = new Vector3(6, 0, 0);
            var nearest = float.MaxValue;
            for (var frame = 0; frame < 500; frame++)
            {
                Frame();
                nearest = MathF.Min(nearest, cat.Transform.Position.Length());
            }
            Assert.True(HasArrived(cat));
            // Otherwise this cat would stand on the goal of the next walk.
            cat.Object.DestroyNow();
            return nearest;
        }
    }

    [Fact]
    public void There_is_no_way_to_an_island_and_none_for_an_agent_in_the_air()
    {
        var island = World.Create("island");
        island.Transform.Position = new Vector3(30, 0, 0);
        island.Add(new NavGround { Size = new Vector2(5) });
        var cat = Cat(-6, 0);
        cat.Destination = island.Transform.Position;
        Frame(5);
        // The search has ended, and without a path. The cat then stays exactly where it was.
        Assert.False(cat.IsPathPending || cat.IsPathComplete);
        Assert.Equal(-6, cat.Transform.Position.X);
        Assert.False(Cat(100, 0).IsOnGround);
        cat.Enabled = false;
        Assert.False(cat.IsOnGround);
    }
}
