/*
 * Checks what buildings yield as time passes: food from a farm, which goes into a barn of limited
 * size, and the daily reward of the town hall. Each test moves the town's clock with Pass and then
 * collects with a command, or asks Check whether collecting is allowed. Farm and Production look
 * up the town's first farm at each use, so they show its state at that moment.
 */
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using SharedTests.GameArea;

namespace SharedTests.Buildings;

public class SpecializationTests
{
    private readonly TestTown _town = new();

    private Building Farm => _town.Area.Buildings.FoodFactory!;
    private SpecializationExtraction Production => Farm.GetSpecialization<SpecializationExtraction>()!;

    /// <summary>The farm produces a hundred an hour. It stores a thousand, and the barn another thousand.</summary>
    [Theory]
    [InlineData(0, 2.5, 250, 0)]
    [InlineData(0, 2.555, 255, 0)]          // half a fish is lost
    [InlineData(0, 12, 1000, 0)]            // a full farm stops
    [InlineData(900, 2.5, 100, 150)]        // what doesn't fit stays in the farm
    public void Production_is_collected(long held, double hours, long collected, long left)
    {
        // With 900 in the barn and 250 produced in 2.5 hours, only 100 fit and 150 stay behind.
        // After 12 hours the farm holds 1000 instead of 1200, and an empty barn takes it all.
        Add($"Food:{held}");
        _town.Pass(TimeSpan.FromHours(hours));
        var collect = new SpecializationExtraction.Collect(Farm);
        _town.Run(collect);
        Assert.Equal((collected, held + collected, (double)left),
            (collect.Result.Amount, _town.Area.CurrentFoods.Amount, Production.ExtractedAmount));
    }

    [Fact]
    public void Nothing_is_collected_into_a_full_barn()
    {
        _town.Pass(TimeSpan.FromHours(2.5));
        // Progress is the part of the farm's own store that is filled, here 250 of 1000.
        Assert.Equal((0.25f, true), (Production.Progress, Production.CanShowNotification));
        // The farm still holds its 250, but a barn without room makes the command invalid instead
        // of collecting zero.
        Add("Food:1000");
        Assert.False(new SpecializationExtraction.Collect(Farm).Check(_town.Context));
    }

    [Fact]
    public void A_farm_produces_nothing_during_its_construction()
    {
        var purchase = new Building.Purchase(_town.Design.Farm, default);
        _town.Run(purchase);
        // Half of the 60 seconds of construction have passed, and none of that time counts as
        // production.
        _town.Pass(TimeSpan.FromSeconds(30));
        var production = purchase.Building.GetSpecialization<SpecializationExtraction>()!;
        Assert.Equal((0, false), (production.ElapsedHours, production.CanCollect));
    }

    [Fact]
    public void The_town_hall_has_one_daily_reward_however_many_days_have_passed()
    {
        // A new town has no reward waiting; the first one needs time to pass.
        Assert.False(new SpecializationTownHall.CollectDailyReward().Check(_town.Context));
        _town.Pass(TimeSpan.FromDays(2));
        var collect = new SpecializationTownHall.CollectDailyReward();
        _town.Run(collect);
        // Two days still give 10 and not 20, which raises the premium from 100 to 110. Collecting
        // starts the wait again, so the next Check fails.
        Assert.Equal(("Count: 1 Items: Premium: 10", 110), (collect.Reward.ToString(), _town.Area.CurrentPremium.Amount));
        Assert.False(new SpecializationTownHall.CollectDailyReward().Check(_town.Context));
    }

    private void Add(string items) => _town.Area.Inventory.AddItems(_town.Design.Parse(items), ItemSourceType.Admin, null);
}
