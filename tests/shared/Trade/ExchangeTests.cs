/*
 * Checks what exchanges for premium currency offer, cost and hand over. An exchange either fills a
 * storage by a percentage of its capacity or sells a pack at a fixed price. The first tests read
 * the offer that would be shown, and the later ones run the command and compare the balances.
 */
using Shared.Game.Commands;
using Shared.GameArea.Items;
using SharedTests.Design;
using SharedTests.GameArea;
using static Shared.GameArea.Items.ExchangeResourceInfo.VisualStyle;

namespace SharedTests.Trade;

public class ExchangeTests
{
    private readonly TestTown _town = new();

    /// <summary>
    /// The pack's amount of 0 only names the resource to fill; the amount to add is worked out from
    /// the storage.
    /// </summary>
    private ExchangeData Fill(int percentage, string resource = "Food:0") => Records.Make<ExchangeData>(new
    {
        Name = "Fill", Type = ExchangeType.FillFood, FillPercentage = percentage, Pack = _town.Design.Parse(resource),
    });

    /// <summary>
    /// A full fill adds what is missing: 1000 - 250 = 750. A partial one adds its whole share, 500
    /// even when 300 are held, and is hidden once the storage holds that share.
    /// </summary>
    [Theory]
    [InlineData(100, 1000, 250, ExchangeResourceInfo.VisualStyle.Show, 750L)]
    [InlineData(100, 1000, 1000, ShowDisabledReasonFull, null)]
    [InlineData(100, 1000, 1200, ShowDisabledReasonFull, null)]
    [InlineData(50, 1000, 300, ExchangeResourceInfo.VisualStyle.Show, 500L)]
    [InlineData(50, 1000, 490, ExchangeResourceInfo.VisualStyle.Show, 500L)]
    [InlineData(50, 1000, 500, Hide, null)]
    [InlineData(31, 10, 3, Hide, null)]         // In single precision, 3 of 10 is just over 30 %, and counts as 31 %.
    public void A_storage_is_filled(int percentage, long capacity, long held, ExchangeResourceInfo.VisualStyle style, long? amount)
    {
        // The storage is enlarged while the food is added and shrunk afterwards, because 1200
        // could not be put into a storage for 1000.
        var barn = _town.Area.Buildings.Storages[0].State.Metrics.With(new { _resourceCapacity = 5000L });
        _town.Area.Inventory.AddItem(_town.Design.Amount($"Food:{held}"), ItemSourceType.Admin, null);
        barn.With(new { _resourceCapacity = capacity });
        var info = Fill(percentage).GetExchangeResourceInfo(_town.Area)!;
        Assert.Equal((style, amount), (info.Style, info.Resource?.Amount));
    }

    /// <summary>
    /// The town has no storage for materials. The full fill stays visible with a reason, while the
    /// partial one is hidden.
    /// </summary>
    [Theory]
    [InlineData(100, ShowDisableReasonStorage)]
    [InlineData(50, Hide)]
    public void Without_a_storage_there_is_nothing_to_fill(int percentage, ExchangeResourceInfo.VisualStyle style) =>
        Assert.Equal(style, Fill(percentage, "Materials:0").GetExchangeResourceInfo(_town.Area)!.Style);

    [Fact]
    public void Filling_costs_the_hours_that_it_saves()
    {
        var exchange = new ExchangeCurrencyCommand(Fill(100));
        _town.Run(exchange);
        Assert.Equal(("Count: 1 Items: Food: 1000", 1000, 80),         // Skipping the farm's ten hours costs 20 of 100.
            (exchange.Result.ToString(), _town.Area.CurrentFoods.Amount, _town.Area.CurrentPremium.Amount));
        // The storage is full now, so the same exchange is refused.
        Assert.Throws<CommandException>(() => _town.Run(exchange));
    }

    [Fact]
    public void A_pack_has_its_own_price()
    {
        var pack = Records.Make<ExchangeData>(new
        {
            Name = "Pack", Type = ExchangeType.Pack, Pack = _town.Design.Parse("Coins:100 Food:10"), DiscountPrice = _town.Design.Amount("Premium:60"),
        });
        _town.Run(new ExchangeCurrencyCommand(pack));
        Assert.Equal((600, 10, 40), (_town.Area.CurrentCoins.Amount, _town.Area.CurrentFoods.Amount, _town.Area.CurrentPremium.Amount));
        // The 40 premium that are left don't cover the price of 60. The coins below must stay at
        // 600, so a refused exchange hands over nothing.
        Assert.Throws<CommandException>(() => _town.Run(new ExchangeCurrencyCommand(pack)));
        Assert.Equal(600, _town.Area.CurrentCoins.Amount);
    }
}
