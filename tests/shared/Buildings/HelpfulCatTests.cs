/*
 * Checks how the cats that live in a town change its construction time, daily reward, food income
 * and adventure finds. Settle gives each cat the same number for all four bonuses, so the
 * profession decides which of them a test sees. The tests then run a command or let time pass, and
 * compare the outcome with the town's plain values.
 */
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Buildings;

/// <summary>The bonuses of cats by their profession.</summary>
public class HelpfulCatTests
{
    private readonly TestTown _town = new();

    [Theory]
    [InlineData(new int[0], 3600)]
    [InlineData(new[] { 5, 10 }, 2700)]
    [InlineData(new[] { 61 }, 1)]
    public void Engineers_build_faster(int[] minutes, int seconds)
    {
        // The minutes of all engineers add up: 5 and 10 take 900 seconds off the hour and leave
        // 2700. With 61 minutes the result would be negative, so it stops at one second.
        Settle(ProfessionType.Engineer, minutes);
        _town.RunHere(new BuildingState.Upgrade(_town.Area.Buildings.TownHall!));
        Assert.Equal(TimeSpan.FromSeconds(seconds), _town.Area.Buildings.TownHall!.State.Timer.Duration);
    }

    [Theory]
    [InlineData(new[] { 5, 0 }, 15)]
    [InlineData(new[] { 5, 3 }, 13)]
    public void Only_the_last_mayor_with_a_bonus_adds_it_to_the_daily_reward(int[] premium, long present)
    {
        // The plain reward is 10. Bonuses of 5 and 3 give 13, not 18, because only the later mayor
        // counts; after 5 and 0 it is 15, since a mayor without a bonus doesn't replace the one
        // before.
        Settle(ProfessionType.Mayor, premium);
        _town.RunHere(new UpdateGameArea(TimeSpan.FromDays(1)));
        var collect = new SpecializationTownHall.CollectDailyReward();
        _town.RunHere(collect);
        Assert.Equal((1, present), (collect.Reward.Count, collect.Reward.GetAmount(_town.Design["Premium"])));
    }

    [Fact]
    public void Bakers_raise_the_income_from_then_on()
    {
        var production = _town.Area.Buildings.FoodFactory!.GetSpecialization<SpecializationExtraction>()!;
        // The first hour yields 100 at the plain rate. The baker adds 50 per cent only to later
        // hours, so the second one brings 150 and the total is 250; a bonus on the past hour, too,
        // would make it 300.
        _town.Pass(TimeSpan.FromHours(1));
        Settle(ProfessionType.Baker, 50);
        Assert.Equal((150, 100), (production.IncomePerHour, production.ExtractedAmount));
        _town.Pass(TimeSpan.FromHours(1));
        Assert.Equal(250, production.ExtractedAmount);
    }

    [Fact]
    public void Tricksters_add_a_token_for_each_hundred_per_cent_and_by_chance_one_for_the_rest()
    {
        // Together 250 per cent: two certain tokens, and a third with a chance of one half. Of 200
        // seeds about 100 should give three, and 80 to 120 are accepted.
        Settle(ProfessionType.Trickster, 150, 100);
        var found = _town.Design.Parse("LuckyToken:1 Yarn:1");
        var bonuses = Enumerable.Range(0, 200)
            .Select(seed => _town.Area.CalculateAdventureBonus(found, seed).GetAmount(_town.Design["LuckyToken"])).ToArray();
        Assert.Equal([2L, 3], bonuses.Distinct().Order());
        Assert.InRange(bonuses.Count(amount => amount == 3), 80, 120);
        // The bonus needs a token among the finds; yarn alone brings none.
        Assert.Empty(_town.Area.CalculateAdventureBonus(_town.Design.Parse("Yarn:1"), 1));
    }

    /// <summary>Summons cats of one profession, one for each bonus.</summary>
    private void Settle(ProfessionType profession, params int[] bonuses)
    {
        foreach (var bonus in bonuses)
        {
            var level = _town.Design.CatLevel("", 0, 0)
                .With(new { TimeBonusMin = bonus, PremiumBonus = bonus, FoodBonus = bonus, TokenBonus = bonus });
            // The name joins profession and bonus, as in "Mayor5", so different bonuses make
            // different cats.
            _town.Summon(_town.Design.Cat($"{profession}{bonus}", "MollyToken:1", profession, level));
        }
    }
}
