/*
 * Checks how a game area updates its units and finds them by ID, using a small unit that runs a
 * given action on each update.
 */
using Shared.GameArea;

namespace SharedTests.GameArea;

public class UnitTests
{
    private readonly TestTown _town = new();

    [Fact]
    public void Units_are_updated_in_the_order_of_their_ids_although_one_fails()
    {
        List<string> seen = [];
        // Assigned only after the third tree exists. Its action captures the variable and reads it
        // during the update, when it is set.
        Tree last = null!;
        var id = new Tree(_town.Area, () => seen.Add("first")).Id;
        _ = new Tree(_town.Area, () => throw new InvalidOperationException("The second tree fell."));
        _ = new Tree(_town.Area, () =>
        {
            seen.Add("third");
            last.Destroy();
            _ = new Tree(_town.Area, () => seen.Add("new"));
        });
        last = new Tree(_town.Area, () => seen.Add("felled"));

        _town.Area.UpdateState();

        // The exception doesn't stop the third tree. Units destroyed or created during an update
        // aren't updated in it.
        Assert.Equal(["first", "third"], seen);
        // The failing tree stays. The felled one had id + 3, which isn't given out again, so the
        // new tree has id + 4.
        Assert.Equal([id, id + 1, id + 2, id + 4], _town.Area.GetUnits<Tree>().Select(tree => tree.Id));
        Assert.Throws<InvalidOperationException>(last.Destroy);
    }

    [Fact]
    public void A_reference_finds_its_unit_by_id()
    {
        var tree = new Tree(_town.Area, () => { });
        var reference = new UnitRef<Tree>(tree.Id, _town.Area);
        Assert.Equal(tree.ToRef(), reference);
        Assert.Same(tree, reference.Unit);

        // No unit has this ID. GetUnitOrDefault reports that with null, while Unit throws.
        var nobody = new UnitRef<Tree>(777, _town.Area);
        Assert.Null(nobody.GetUnitOrDefault());
        Assert.Equal("Failed to get unit: 777", Assert.Throws<InvalidOperationException>(() => nobody.Unit).Message);
        Assert.Equal(("777", "Invalid"), (nobody.ToString(), default(UnitRef).ToString()));
    }

    private sealed class Tree(GameAreaState area, Action onUpdate) : GameAreaUnit(area)
    {
        protected override void OnUpdateState() => onUpdate();
    }
}
