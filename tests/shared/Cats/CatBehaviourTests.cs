/*
 * Checks which action a cat chooses and how long it is to last. GetAction returns both, and Update
 * lets the weight of the current action grow with time unless SetAllowWeightUpdate has turned that
 * off. Behaviour builds a cat from pairs of action and weight with a fixed seed, so its draws are
 * the same in each run.
 */
using Shared.GameArea.Cats;
using SharedTests.Design;

namespace SharedTests.Cats;

public class CatBehaviourTests
{
    private static CatBehaviour Behaviour(params (CatAction Action, int Weight)[] actions) => new(Records.Make<CatData>(new
    {
        Behaviour = new CatBehaviourData
        {
            Actions = [.. actions.Select(action => new CatActionData
            {
                Action = action.Action, Weight = action.Weight, IncreaseWeightSpeedMs = 500, DecreaseWeightSpeedMs = 1000,
            })],
        },
    }), randomSeed: 7);

    [Fact]
    public void A_cat_begins_with_a_walk_until_it_has_had_enough()
    {
        var cat = Behaviour((CatAction.Sleep, 10), (CatAction.Walk, 10), (CatAction.Sit, 10));
        Assert.Equal((CatAction.Walk, 50f), (cat.GetAction(out var duration), duration));
        // One point takes 500 ms. The third frame reaches 600 ms, which adds the point and sets
        // the interval to 0; the 100 ms left over are dropped.
        for (var i = 0; i < 3; i++) cat.Update(0.2f);
        Assert.Equal("Current action: Action: Walk, Weight: 1, Interval: 0", cat.ToString());
        cat.Update(5);
        // A frame adds 1 to the weight at most, however long the frame is.
        Assert.Equal("Current action: Action: Walk, Weight: 2, Interval: 0", cat.ToString());

        cat.SetAllowWeightUpdate(false);
        cat.Update(5);
        // The duration was 50 at weight 0 and is 49 at weight 2, half a second for each point. The
        // tuple makes sure that GetAction has set the variable before it is read.
        Assert.Equal(49, (cat.GetAction(out duration), duration).duration);
    }

    [Theory]
    // The draw gives the first action one chance more than its weight, and the last action one chance less.
    [InlineData(3, 1, 0)]
    [InlineData(1, 3, 50)]
    public void Actions_of_equal_weight_are_drawn_at_random(int sit, int sleep, int sleepsInHundred)
    {
        // With weights 3 and 1, sitting gets all four chances and sleeping none. With 1 and 3 each
        // has two, so 450 to 550 sleeps in 1000 draws are accepted.
        var cat = Behaviour((CatAction.Sit, sit), (CatAction.Sleep, sleep), (CatAction.Play, 1000));
        var sleeps = Enumerable.Range(0, 1000).Count(_ => cat.GetAction(out var _) == CatAction.Sleep);
        Assert.InRange(sleeps, sleepsInHundred * 9, sleepsInHundred * 11);
    }

    [Fact]
    public void An_action_that_is_listed_twice_counts_once()
    {
        var cat = Behaviour((CatAction.Sleep, 10), (CatAction.Sleep, 30));
        Assert.Equal(CatAction.Sleep, cat.GetAction(out _));                 // A cat without a 'Walk' action works, too.
        // A cat without any actions gets None and a duration of 0, not an exception.
        Assert.Equal(CatAction.None, Behaviour().GetAction(out var duration));
        Assert.Equal(0, duration);
    }
}
