/*
 * Checks how a reward draws its candidates and amounts, how it grows with the town and what it
 * lists as possible. A reward is built from a guaranteed part written as text, a number of draws
 * and candidates with weights. Most tests pass Generate a generator with a known seed, so that
 * results repeat; without one it uses the town's own generator, whose state is compared with a
 * clone.
 */
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Utilities;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Items;

public class RewardTests
{
    private readonly TestTown _town = new();

    [Theory]
    [InlineData(new[] { 3, 2 }, new[] { 4, 1 })]            // the first has one chance more than its weight, the last one less
    [InlineData(new[] { 0, 5 }, new[] { 1, 4 })]
    [InlineData(new[] { 3, 1 }, new[] { 4, 0 })]
    [InlineData(new[] { 10, 20, 30 }, new[] { 11, 20, 29 })]
    public void Candidates_are_drawn_by_their_weights(int[] weights, int[] chances)
    {
        string[] names = ["LuckyToken", "MollyToken", "Bell"];
        // A maximum of 0 fixes the amount at the minimum of 1, so the seed decides nothing but the
        // item.
        var reward = _town.Design.Reward("", 1, [.. weights.Select((weight, i) => Candidate(names[i], 1, 0, weight))]);
        var total = weights.Sum();
        var drawn = new HashSet<(int Number, string Item)>();
        // Pairs the first number that a seed gives below the total with the item drawn from the
        // same seed, until there are as many different pairs as numbers. If a number leads to one
        // item, the pairs per item are its exact chances: weights 3 and 2 give five pairs, four of
        // them with the first item. This needs Generate to start with the same Next(total).
        for (var seed = 0L; drawn.Count < total; seed++)
            drawn.Add((new Rand(seed).Next(total), reward.Generate(_town.Area, RewardType.Daily, new(seed)).Single().Item!.Name));
        Assert.Equal(chances, weights.Select((_, i) => drawn.Count(draw => draw.Item == names[i])));
    }

    /// <summary>
    /// Between 2 and 5 the amounts are 2, 3 and 4. A bound of zero counts as absent and makes the
    /// other one the fixed amount, and equal bounds give that amount.
    /// </summary>
    [Theory]
    [InlineData(2, 5, new long[] { 2, 3, 4 })]
    [InlineData(5, 5, new long[] { 5 })]
    [InlineData(0, 7, new long[] { 7 })]
    [InlineData(3, 0, new long[] { 3 })]
    public void The_upper_bound_is_never_drawn(int min, int max, long[] amounts)
    {
        var reward = _town.Design.Reward("", 1, Candidate("Bell", min, max, 10));
        // Fifty seeds are enough to meet each amount in the range, and being fixed they can't make
        // the test fail by chance.
        var drawn = Enumerable.Range(0, 50).Select(seed => reward.Generate(_town.Area, RewardType.Daily, new(seed)).TotalAmount);
        Assert.Equal(amounts, drawn.Distinct().Order());
    }

    [Fact]
    public void The_town_gives_one_number_for_all_draws_and_none_for_a_sure_thing()
    {
        // The clone has to be taken before anything is generated, because it stands for the state
        // that the town should still have.
        var next = _town.Area.Random.Clone();
        _town.Design.Reward("Bell:1").Generate(_town.Area, RewardType.Daily);
        Assert.Equal(next.State, _town.Area.Random.State);

        // Moves the clone by one number, which is all that the town may give for the three draws
        // below.
        next.Next();
        var items = _town.Design.Reward("Bell:1", 3, Candidate("Bell", 2, 5, 10)).Generate(_town.Area, RewardType.Daily);
        Assert.Equal(next.State, _town.Area.Random.State);
        // One guaranteed Bell plus three draws of 2 to 4 gives 1 + 6 = 7 up to 1 + 12 = 13, merged
        // into a single entry.
        Assert.InRange(Assert.Single(items).Amount, 7, 13);
    }

    [Fact]
    public void Any_token_of_a_kind_can_be_drawn_or_none()
    {
        // Owning LuckyToken makes it the unlocked one, while MollyToken stays locked.
        _town.Area.Inventory.AddItem(_town.Design.Amount("LuckyToken:1"), ItemSourceType.Admin, null);
        Assert.Equal(["MollyToken"], Drawn(TokenType.Locked));
        Assert.Equal(["LuckyToken"], Drawn(TokenType.Unlocked));
        Assert.Equal(["LuckyToken", "MollyToken"], Drawn(TokenType.Locked | TokenType.Unlocked));
        // When no token qualifies, the draw gives an empty result and doesn't fail.
        Assert.Empty(Drawn(TokenType.Exist));

        IEnumerable<string> Drawn(TokenType type)
        {
            // The amount has no item, so the item is chosen among those that fit the category and
            // the token type.
            var reward = _town.Design.Reward("", 1, Records.Make<PossibleItemModel>(new
            {
                Name = "Token", Weight = 10, _possible = new PossibleItemAmount(null, 1, 0), _itemCategory = ItemCategory.Token, _tokenType = type,
            }));
            return Enumerable.Range(0, 20).SelectMany(seed => reward.Generate(_town.Area, RewardType.Daily, new(seed)))
                .Select(item => item.Item!.Name).Distinct().Order();
        }
    }

    [Fact]
    public void Rewards_grow_with_the_town_except_for_premium()
    {
        // With this setting a LongTerm reward triples Coins and Food, while a Daily one keeps the
        // amounts of the design. Premium stays at 2 in both.
        _town.Area.Buildings.TownHall!.State.Metrics.With(new { _dailyCoinsRewardMultiplier = 0.3m });
        var reward = _town.Design.Reward("Coins:1 Food:10 Premium:2", 1, Candidate("Food", 2, 5, 10));
        Assert.Equal("Count: 3 Items: Coins: 1,Food: 10,Premium: 2", reward.GetGuarantee(_town.Area, RewardType.Daily).ToString());
        Assert.Equal("Count: 3 Items: Coins: 3,Food: 30,Premium: 2", reward.GetGuarantee(_town.Area, RewardType.LongTerm).ToString());

        var possible = Assert.Single(reward.GetPossible(_town.Area, RewardType.LongTerm));
        // Both bounds of a candidate grow alike: 2 to 5 becomes 6 to 15.
        Assert.Equal((6, 15), (possible.MinAmount, possible.MaxAmount));
    }

    [Fact]
    public void Listing_possible_rewards_doesnt_change_the_design_data()
    {
        // Two candidates for one item are listed as one range, from the lower minimum 1 to the
        // higher maximum 9. If that range were written into the first candidate, its own maximum
        // would no longer be 5 in the last check.
        var candidates = new[] { Candidate("Bell", 2, 5, 10), Candidate("Bell", 1, 9, 10) };
        var reward = _town.Design.Reward("", 1, candidates);
        for (var i = 0; i < 2; i++)
        {
            var possible = Assert.Single(reward.GetPossible(_town.Area, RewardType.Daily));
            Assert.Equal((1, 9), (possible.MinAmount, possible.MaxAmount));
        }
        Assert.Equal(5, Assert.Single(_town.Design.Reward("", 1, candidates[0]).GetPossible(_town.Area, RewardType.Daily)).MaxAmount);
    }

    private PossibleItemModel Candidate(string item, int min, int max, int weight) => Records.Make<PossibleItemModel>(new
    {
        Name = item, Weight = weight, _possible = new PossibleItemAmount(_town.Design[item], min, max),
    });
}
