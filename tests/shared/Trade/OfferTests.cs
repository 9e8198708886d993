/*
 * Tests the daily cat offers and the purchase of paid products. Offers are built from letters, put
 * into the design and drawn by the town's offer manager on its first step and again each day.
 * Names joined into a string show which offers are up and in what order. Buying an offer costs
 * premium currency and gives tokens, while a paid product is found by its store id and unpacked
 * into the inventory.
 */
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.IAP;
using SharedTests.Design;
using SharedTests.GameArea;
using OfferType = Shared.GameArea.Offers.OfferType;

namespace SharedTests.Trade;

public class OfferTests
{
    private readonly SampleDesign _design = new();

    /// <summary>A town with an offer for each letter. Capital letters are discounts.</summary>
    private TestTown Town(int amount, int reserved, string offers)
    {
        var models = offers.Select(letter => Offer($"{letter}", char.IsUpper(letter) ? OfferType.Discount : OfferType.Regular, 1, 0))
            .ToArray();
        // The design is filled before the town exists, and the zero step below then draws the
        // first day's offers.
        _design.Offers.With(
            new { UnlockRequirement = SampleDesign.Always, Amount = amount, ReservedForDiscount = reserved, _offerModels = models });
        var town = new TestTown(design: _design);
        town.Pass(TimeSpan.Zero);
        return town;
    }

    /// <summary>
    /// Every offer gets its own token and cat, named after it, so offers don't share an item. The
    /// equal weights favour none of them.
    /// </summary>
    private static OfferData Offer(string name, OfferType type, int tokens, int discount)
    {
        var token = new CurrencyItem { Name = $"Token{name}", ItemCategory = ItemCategory.Token };
        var cat = Records.Make<CatData>(new { Name = $"Cat{name}", Purchase = new ItemAmount(token, tokens) });
        return Records.Make<OfferData>(new { Name = name, Type = type, CatModel = cat, Discount = discount, Weight = 10 });
    }

    private static string Offers(TestTown town) => string.Concat(town.Area.OffersManager.Offers.Select(offer => offer.Name));

    /// <summary>
    /// One place of four is reserved for a discount. With "ABcd" only two regular offers exist, and
    /// the fourth place stays empty because B doesn't take it. Reserving 3 places of 2 is allowed
    /// too, and the one discount there is gets shown.
    /// </summary>
    [Theory]
    [InlineData(4, 1, "ABcde", 1, 3)]
    [InlineData(4, 1, "ABcd", 1, 2)]
    [InlineData(2, 3, "A", 1, 0)]
    public void Each_day_has_a_number_of_discounts_and_regular_offers(int amount, int reserved, string offers, int discounts, int regular)
    {
        var today = Offers(Town(amount, reserved, offers));
        Assert.Equal((discounts, regular), (today.Count(char.IsUpper), today.Count(char.IsLower)));
        // Discounts come before the regular offers in the list.
        Assert.True(today.Take(discounts).All(char.IsUpper));
    }

    [Fact]
    public void A_town_loads_with_an_offer_that_is_missing_in_the_design_data()
    {
        // Two offers for two places, so both are up and b is certain to be among those the town
        // has to load.
        var town = Town(amount: 2, reserved: 0, "ab");
        _design.Offers.With(new { _offerModels = "ac".Select(letter => Offer($"{letter}", OfferType.Regular, 1, 0)).ToArray() });
        town.Reload(new DesignModels(_design.Data));
        Assert.DoesNotContain("b", Offers(town));
        town.Pass(TimeSpan.FromDays(1));
        // The order of a draw isn't fixed, so the names are sorted before they are compared.
        Assert.Equal("ac", string.Concat(Offers(town).Order()));
    }

    [Fact]
    public void Offers_change_every_day_when_there_are_enough()
    {
        // With four offers and two places, each day has to show exactly the two that were not up
        // the day before.
        var town = Town(2, 0, "abcd");
        IEnumerable<OfferData>? previous = null;
        // The event hands over the offers that are being replaced, not the new ones. It is raised
        // while the day passes, so the variable is set before it is read below.
        town.Area.OffersManager.Refreshed += offers => previous = offers;
        for (var day = 0; day < 10; day++)
        {
            var yesterday = Offers(town);
            town.Pass(TimeSpan.FromDays(1));
            Assert.Empty(Offers(town).Intersect(yesterday));
            Assert.Equal(yesterday, string.Concat(previous!.Select(offer => offer.Name)));
        }
    }

    /// <summary>
    /// The exact prices are 59.5, 49, 45, 13.5 and 4.5, so one half goes down and the other two go
    /// up. A change of number type or of the order of operations can shift a price by one.
    /// </summary>
    [Theory]
    [InlineData(7, 10, 15, 59)]
    [InlineData(7, 10, 30, 49)]
    [InlineData(5, 10, 10, 45)]
    [InlineData(3, 5, 10, 14)]          // exact arithmetic would give 13
    [InlineData(1, 5, 10, 5)]           // exact arithmetic would give 4
    public void A_discount_is_rounded(int tokens, int perToken, int discount, long price)
    {
        _design.Prices.With(new { PerOfferToken = perToken });
        // The town needs no offers of its own, because the price is worked out from the offer that
        // is passed in.
        Assert.Equal(price, Town(0, 0, "").Area.OffersManager.GetDiscountPrice(Offer("x", OfferType.Discount, tokens, discount)).Amount);
    }

    [Fact]
    public void An_offer_is_bought_while_it_lasts()
    {
        var town = Town(1, 0, "a");
        var offer = town.Area.OffersManager.Offers.Single();
        town.Run(new OffersManager.Purchase(offer));
        // The same offer can be bought again on its day. Two purchases at 10 each leave 80 of 100
        // premium.
        town.Run(new OffersManager.Purchase(offer));
        Assert.Equal((80, 2), (town.Area.CurrentPremium.Amount, town.Area.Inventory.GetItemAmount(offer.CatModel.Purchase.Item!).Amount));
        // This offer sells the same cat but isn't among today's. Being cheaper, it is refused for
        // that reason and not for lack of premium.
        var yesterdays = Records.Make<OfferData>(new { Name = "A", Type = OfferType.Discount, offer.CatModel, Discount = 50 });
        Assert.False(new OffersManager.Purchase(yesterdays).Check(town.Context));
        // Leaves 5 premium, less than the price of 10, so even today's offer is refused.
        town.Area.Inventory.RemoveItem(_design.Amount("Premium:75"), ItemSourceType.Admin, null);
        Assert.False(new OffersManager.Purchase(offer).Check(town.Context));
    }

    [Fact]
    public void A_paid_product_is_handed_over_up_to_the_room_there_is()
    {
        _design.Shop.With(new
        {
            _models = new[] { new IAPData { Name = "Feast", GoogleProductID = "g.feast", AppleProductID = "a.feast" }.With(new { Items = _design.Parse("Food:1000 Premium:5") }) },
        });
        var town = new TestTown(design: _design);
        town.Area.Inventory.AddItem(_design.Amount("Food:600"), ItemSourceType.Admin, null);
        town.Run(new PurchaseProductCommand("a.feast", "Shop"));
        // With 600 food in a storage for 1000, only 400 of the 1000 fit and the rest is lost. The
        // purchase still goes through and counts as a payment.
        Assert.Equal((1000, 105, 1),
            (town.Area.CurrentFoods.Amount, town.Area.CurrentPremium.Amount, town.Context.Player.Profile.PaymentCount));
        // An unknown product id throws, so it can't pass as a purchase that gave nothing.
        Assert.Throws<InvalidOperationException>(() => town.Run(new PurchaseProductCommand("nothing", "Shop")));
    }
}
