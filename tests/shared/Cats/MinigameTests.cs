/*
 * Checks which minigames a cat offers, and how they are started, won or left to expire. The
 * constructor prepares a town with a warehouse and Lucky, and the tests then run Minigame.Start
 * and one of the Finish commands. The rewards are counted in yarn.
 */
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;
using SharedTests.GameArea;

namespace SharedTests.Cats;

public class MinigameTests
{
    private readonly TestTown _town = new();
    private readonly Cat _lucky;

    public MinigameTests()
    {
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        _lucky = _town.Summon(_town.Design.Lucky);
    }

    private long Yarn => _town.Area.Inventory.GetItemAmount(_town.Design["Yarn"]).Amount;

    /// <summary>
    /// The relation starts at 50. Begging fits only at exactly 50 and needs yarn in the inventory,
    /// while Digging fits from 60 on, so a change of 10 swaps one for the other.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Stroking")]
    [InlineData(0, 1, "Stroking Begging")]
    [InlineData(10, 1, "Stroking Digging")]
    public void A_cat_offers_the_minigames_that_fit_its_relation_and_are_possible(int friendship, int yarn, string games)
    {
        _lucky.PlayerRelation.ApplyChange(friendship);
        _town.Area.Inventory.AddItem(_town.Design.Amount($"Yarn:{yarn}"), ItemSourceType.Admin, null);
        Assert.Equal(games, string.Join(' ', _town.Area.Minigames.GetAvailable(_lucky).Select(game => game.Minigame.Name)));
    }

    [Fact]
    public void A_won_minigame_brings_a_reward_and_raises_the_relation()
    {
        _town.Run(new Minigame.Start(_lucky, _town.Design.Stroking));
        Assert.True(_town.Area.Minigames.IsReadyToStart());
        _town.Run(new Minigame.Start(_town.Summon(_town.Design.Molly), _town.Design.Stroking));
        // The design allows two minigames at a time (MinigameMaxValue), and now both cats have
        // one.
        Assert.False(_town.Area.Minigames.IsReadyToStart());

        _lucky.PlayerRelation.ApplyChange(40);
        _town.Run(new Minigame.Finish(_lucky));
        // The relation is 50 + 40 = 90, and the win adds 15 but stops at 100.
        Assert.Equal((2, 100, null), (Yarn, _lucky.PlayerRelation.Value, _lucky.CurrentMinigame));
        Assert.False(new Minigame.Finish(_lucky).Check(_town.Context));
    }

    [Fact]
    public void A_minigame_expires()
    {
        _town.Run(new Minigame.Start(_lucky, _town.Design.Stroking));
        _town.Reload();
        // The handler has to be attached to the cat of the reloaded area, as that is the one whose
        // minigame runs out after its Lifetime of 60 seconds.
        var lucky = _town.Area.Cats[0];
        var completed = 0;
        lucky.CurrentMinigame!.Completed += () => completed++;
        _town.Pass(TimeSpan.FromSeconds(59));
        Assert.NotNull(lucky.CurrentMinigame);
        _town.Pass(TimeSpan.FromSeconds(1));
        Assert.Equal((1, null), (completed, lucky.CurrentMinigame));
        Assert.False(new Minigame.Finish(lucky).Check(_town.Context));
    }

    [Fact]
    public void A_reward_that_a_cat_has_dug_up_expires()
    {
        _town.Run(new Minigame.Start(_lucky, _town.Design.Digging));
        _town.Run(new MinigameDigging.Finish(_lucky, new(1, 0, 2), 60));
        var found = _town.Area.Area.AreaRewards[^1];
        // The two yarn lie in the area where the cat dug and have not reached the inventory.
        Assert.Equal((0, 2, 1m), (Yarn, found.Items.TotalAmount, found.Position.X));
        _town.Pass(TimeSpan.FromMinutes(1));
        Assert.True(found.IsDestroyed);
    }

    [Fact]
    public void A_cat_keeps_what_it_asked_for()
    {
        _town.Run(new Minigame.Start(_lucky, _town.Design.Begging));
        var give = new MinigamePick.Finish(_lucky, _town.Design.Amount("Yarn:1"));
        Assert.False(give.Check(_town.Context));
        _town.Area.Inventory.AddItem(_town.Design.Amount("Yarn:1"), ItemSourceType.Admin, null);
        Assert.Same(_town.Design["Yarn"], ((MinigameDataPick)_town.Design.Begging).SelectItem(_town.Area, null));
        _town.Run(give);
        // The one yarn goes to the cat and the reward brings two: 1 - 1 + 2 = 2.
        Assert.Equal(2, Yarn);
    }
}
