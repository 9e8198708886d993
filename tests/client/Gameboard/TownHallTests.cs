/*
 * Checks the foot of the town hall in a running TestTown: which model it shows at a level, and
 * whether a ray from above hits it while BottomColliderActivity is on.
 */
using System.Numerics;
using Game.Gameboard;
using Moxa.Engine.Drawing;

namespace ClientTests;

public sealed class TownHallTests : IDisposable
{
    private readonly TestTown _town = new(days: 2);

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Its_lower_part_changes_with_the_levels()
    {
        var foot = TownhallDownPlace.Instance!;
        var looks = Enumerable.Range(0, 12).Select(level =>
        {
            foot.UpdateView(level);
            return foot.Object.AllInChildren<ModelRenderer>().Single(part => part.Object.Active).Model;
        }).ToArray();
        // These are the levels at which a model shows up for the first time, so levels 2 and 3,
        // for example, bring no new one.
        Assert.Equal([0, 1, 4, 7, 10], looks.Index().DistinctBy(look => look.Item).Select(look => look.Index));
        Assert.Equal(looks[10], looks[11]);
    }

    [Fact]
    public void Its_lower_part_takes_clicks_only_while_the_story_wants_it()
    {
        var hall = TownhallUpPlace.Instance!;
        // A corner of the town hall's cells that its model doesn't cover.
        var corner = hall.Transform.ToWorld(new(4.7f, 0.1f, 3.5f));
        Assert.False(IsHit(), "before");
        hall.BottomColliderActivity = true;
        Assert.True(IsHit(), "during");
        hall.BottomColliderActivity = false;
        Assert.False(IsHit(), "after");

        // Looks straight down from one unit above the corner; a hit on the ground or on another
        // building doesn't count.
        bool IsHit() => _town.World.Rays.Cast(new(corner + Vector3.UnitY, -Vector3.UnitY)) is { } hit
            && hit.Object.InParents<BuildingInteraction>() == hall.Building.Interaction;
    }
}
