/*
 * Follows rewards that lie in the town's area from their creation until they are collected or run
 * out of time. Rewards come from a new town, from a direct call or from a finished minigame, and
 * the newest is read from the end of the list. The checks on amounts show how chests are unpacked
 * and where the town's multiplier applies.
 */
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.GameArea.WorldMap;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Trade;

public class AreaRewardTests
{
    private readonly TestTown _town = new();

    [Fact]
    public void A_new_town_has_a_reward_to_pick_up()
    {
        var present = Assert.Single(_town.Area.Area.AreaRewards);
        Assert.Equal((3m, 0m, -5m), (present.Position.X, present.Position.Y, present.Position.Z));
        _town.Run(new AreaReward.Collect(present.Id));
        Assert.Equal((50, 0), (_town.Area.CurrentFoods.Amount, _town.Area.Area.AreaRewards.Count));
        // The reward left the list when it was collected, so its id can't be used twice.
        Assert.False(new AreaReward.Collect(present.Id).Check(_town.Context));
    }

    [Fact]
    public void Chests_are_unpacked_and_rewards_disappear_after_their_time()
    {
        var chest = new ChestItem { Name = "Chest", Content = _town.Design.Parse("Food:5 Coins:3") };
        _town.Area.Area.EmitReward(default,
            [new ItemAmount(chest, 2), _town.Design.Amount("Coins:10"), _town.Design.Amount("Bell:0")], TimeSpan.FromSeconds(60));
        var reward = _town.Area.Area.AreaRewards[^1];
        // Two chests give 10 food and 6 coins, and the loose 10 coins bring the coins to 16. The
        // bell with amount 0 is left out.
        Assert.Equal("Count: 2 Items: Food: 10,Coins: 16", reward.Items.ToString());

        _town.Pass(TimeSpan.FromSeconds(59));
        Assert.False(reward.IsDestroyed);
        _town.Pass(TimeSpan.FromSeconds(1));
        // The reward goes at exactly 60 seconds. The one that remains is the present from the
        // town's start.
        Assert.Equal((true, 1), (reward.IsDestroyed, _town.Area.Area.AreaRewards.Count));
    }

    [Fact]
    public void The_town_hall_multiplies_a_reward_once()
    {
        _town.RaiseTownHall();
        var cat = _town.Summon(_town.Design.Lucky);
        _town.Design.Digging.With(new { Reward = _town.Design.Reward("Coins:10") });
        _town.Run(new Minigame.Start(cat, _town.Design.Digging));
        _town.Run(new MinigameDigging.Finish(cat, default, 60));
        // The raised hall doubles 10 coins to 20; multiplying both on generating and on emitting
        // would give 40.
        Assert.Equal("Count: 1 Items: Coins: 20", _town.Area.Area.AreaRewards[^1].Items.ToString());

        // The number of chests doesn't grow with the town, but the amounts in them do.
        var chest = new ChestItem { Name = "Chest", Content = _town.Design.Parse("Food:5") };
        var reward = Records.Make<Reward>(new { _guarantee = new ItemArray([new(chest, 2), _town.Design.Amount("Coins:10")]) });
        _town.Area.Area.EmitReward(default, reward.Generate(_town.Area, RewardType.Minigame));
        // Two chests of 5 food make 10, doubled to 20. If the number of chests doubled too, it
        // would be 40.
        Assert.Equal("Count: 2 Items: Food: 20,Coins: 20", _town.Area.Area.AreaRewards[^1].Items.ToString());
    }
}
