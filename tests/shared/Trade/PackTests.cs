/*
 * Tests which shop packs are active from day to day and how their prices are written. Packs are
 * made from letters and put into the design, and the purchase manager chooses among them once a
 * first command has run. Each later day is reached through one helper that passes the time and
 * returns the active names.
 */
using System.Globalization;
using Shared.GameArea.Items;
using Shared.IAP;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Trade;

public class PackTests
{
    private readonly SampleDesign _design = new();

    /// <summary>A town whose shop has a pack for each letter; capitals are offered first.</summary>
    private TestTown Town(int shown, string packs, ModelType type = ModelType.StarterPack)
    {
        var models = packs.Select(letter => new IAPData { Name = $"{letter}", ModelType = type }.With(new
        {
            Items = new ItemArray(new ItemAmount(new CurrencyItem { Name = $"Token{letter}", ItemCategory = ItemCategory.Token }, 1)),
        })).ToArray();
        // Capitals also go into the initial packs, in the order of the string. The cooldown of 2
        // to 3 days matters when there is just one pack.
        _design.Shop.With(new
        {
            UnlockRequirement = SampleDesign.Always, ShowPacksAmount = shown, OnePackMinCooldownDays = 2, OnePackMaxCooldownDays = 3,
            _models = models, _initialPacks = Array.FindAll(models, model => char.IsUpper(model.Name[0])),
        });
        // The town is returned before its first step, so no packs are active yet and the tests
        // take that step themselves.
        return new(design: _design);
    }

    private static string Packs(TestTown town) => string.Concat(town.Area.PurchaseManager.ActivePacks.Select(pack => pack.Name));

    /// <summary>
    /// Moves the clock on with each call, so the calls inside one list stand for successive days,
    /// from left to right.
    /// </summary>
    private static string NextDay(TestTown town)
    {
        town.Pass(TimeSpan.FromDays(1));
        return Packs(town);
    }

    [Fact]
    public void New_packs_come_in_order_and_then_by_chance_but_not_twice_in_a_row()
    {
        var town = Town(2, "ABCDEfg");
        Assert.Equal((false, ""), (town.Area.PurchaseManager.IsPacksActivated, Packs(town)));
        town.Pass(TimeSpan.Zero);               // The first command activates the packs.
        // The five initial packs are used up two at a time. E comes alone, as its day isn't filled
        // up with f or g.
        Assert.Equal(["AB", "CD", "E"], [Packs(town), NextDay(town), NextDay(town)]);

        var yesterday = "E";
        for (var day = 0; day < 20; day++)
        {
            var today = NextDay(town);
            Assert.Equal(2, today.Length);
            // Seven packs for two places leave enough choice to keep yesterday's out.
            Assert.Empty(today.Intersect(yesterday));
            yesterday = today;
        }
    }

    [Fact]
    public void The_only_pack_rests_after_its_day()
    {
        var town = Town(2, "a");
        town.Pass(TimeSpan.Zero);
        // The pack is up for a day, stays away for two and returns on the third day after its
        // first.
        Assert.Equal(["a", "", "", "a"], [Packs(town), NextDay(town), NextDay(town), NextDay(town)]);
    }

    [Fact]
    public void Other_packs_are_offered_after_a_starter_pack_was_bought()
    {
        var town = Town(1, "Ab");
        town.Pass(TimeSpan.Zero);
        // All packs here begin as starter packs, so b has to change its type before A is bought.
        _design.Shop.Models[1].ModelType = ModelType.RegularPack;
        town.Run(new PurchaseManager.NotifyPurchase(_design.Shop.Models[0]));
        // The bought pack goes at once, but its successor waits for the next day.
        Assert.Equal(["", "b"], [Packs(town), NextDay(town)]);

        // Owning the pack's item is enough to take the pack down, without a purchase or a new day.
        town.Area.Inventory.AddItem(_design.Shop.Models[1].Items[0], ItemSourceType.Admin, null);
        Assert.Equal("", Packs(town));
    }

    [Fact]
    public void Prices_are_written_as_the_currency_is()
    {
        var before = CultureInfo.CurrentCulture;
        // Prices are formatted with the current culture, so it is fixed here and put back even
        // when a check fails.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            var item = new IapItem { Model = new IAPData().With(new { Discount = 50 }), IsoCurrencyCode = "USD", LocalizedPrice = 4.99m };
            // At a discount of 50 % the full price is 4.99 / 0.5 = 9.98.
            Assert.Equal(("4.99USD", "9.98USD"), (item.GetLocalizedPrice(true), item.GetLocalizedWithoutDiscount(true)));
            Assert.Contains("$", item.GetLocalizedPrice(false), StringComparison.Ordinal);
            // No symbol is known for this code, so the code itself is written although a symbol
            // was asked for.
            Assert.Equal("4.99XQX", new IapItem { IsoCurrencyCode = "XQX", LocalizedPrice = 4.99m }.GetLocalizedPrice(false));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }
}
