/*
 * Checks how the inventory limits, reports, removes and sells items. Amounts are written as text
 * such as "Food:60" and parsed by the sample design. The constructor subscribes to the inventory's
 * events and notes each as a line with sign, item and source, which tests compare with what they
 * expect. Each case gets a new town and an empty list.
 */
using Shared.GameArea;
using Shared.GameArea.Items;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Items;

public class InventoryTests
{
    private readonly TestTown _town = new();
    private readonly List<string> _events = [];

    private ItemInventory Inventory => _town.Area.Inventory;

    public InventoryTests()
    {
        Inventory.ItemAdded += (item, source) => _events.Add($"+{item} {source.SourceType}");
        Inventory.ItemRemoved += (item, source) => _events.Add($"-{item} {source.SourceType}");
    }

    [Theory]
    [InlineData("Food:900", "Food:60", 960, "+Food: 60 Admin")]
    [InlineData("Food:990", "Food:25", 1000, "+Food: 10 Admin")]        // the barn takes a thousand
    [InlineData("Food:1000", "Food:5", 1000, null)]                     // what a full barn can't take is lost
    [InlineData("", "Materials:5", 0, null)]                            // nothing stores materials yet
    [InlineData("", "Yarn:5", 0, null)]
    [InlineData("", "LuckyToken:9000000000", 9000000000, "+LuckyToken: 9000000000 Admin")]
    [InlineData("", "Surprise:1", 0, null)]
    [InlineData("Food:10", "Food:-3", 10, null)]
    public void Added_items_are_cut_to_the_free_room(string held, string added, long amount, string? told)
    {
        Add(held);
        // Clears the events of the preparation, so that only the second addition is compared.
        _events.Clear();
        Add(added);
        Assert.Equal(amount, Inventory.GetItemAmount(_town.Design.Amount(added).Item!).Amount);
        // The event names the amount that was really added: of 25 food offered at 990, it reports
        // 10. If nothing was added, there is no event.
        Assert.Equal(told is null ? [] : [told], _events);
    }

    [Fact]
    public void Things_share_the_warehouse_once_there_is_one()
    {
        var yarn = _town.Design["Yarn"];
        Assert.Equal(0, Inventory.GetLimit(yarn));
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        Assert.Equal(20, Inventory.GetLimit(yarn));
        Add("Yarn:12 Bell:5");
        // Yarn and bells together take 12 + 5 = 17 of 20 places, so 4 more don't fit. Adding them
        // anyway stores 3.
        Assert.False(Inventory.CanAddItemAmount(_town.Design.Amount("Bell:4")));
        Add("Bell:4");
        Assert.Equal((12, 8), (Amount("Yarn"), Amount("Bell")));

        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default).State.Metrics.With(new { _resourceCapacity = 50L });
        // The limit is 50 and not 20 + 50, so the capacities of two warehouses aren't summed.
        Assert.Equal(50, Inventory.GetLimit(yarn));
    }

    /// <summary>
    /// Entries use up room in their order: with 20 free for food, 15 and 15 become 15 and 5.
    /// Entries for which nothing is left are dropped, as are negative ones.
    /// </summary>
    [Theory]
    [InlineData("Food:5 Premium:1 Surprise:1", "Food:5 Premium:1 Surprise:1")]
    [InlineData("Food:15 Premium:1 Food:15", "Food:15 Premium:1 Food:5")]
    [InlineData("Yarn:5 Bell:5 Yarn:1", "Yarn:5 Bell:3")]
    [InlineData("Materials:5 Food:-3", "")]
    public void Whoever_adds_items_learns_what_has_found_room(string items, string received)
    {
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        Add("Food:980 Yarn:12");
        var before = Inventory.ToString();
        // Has to be asked before AddItems, which fills the room. Both must give the same answer,
        // but only AddItems may change the inventory.
        Assert.Equal(_town.Design.Parse(received), Inventory.GetFitting(_town.Design.Parse(items)));
        Assert.Equal(before, Inventory.ToString());
        Assert.Equal(_town.Design.Parse(received), Inventory.AddItems(_town.Design.Parse(items), ItemSourceType.Admin, null));
    }

    /// <summary>
    /// The result tells whether the whole amount fits, and the out value is what does. With 100
    /// premium held, the last case leaves 9223372036854775807 - 100.
    /// </summary>
    [Theory]
    [InlineData("Food:990", "Food:25", false, 10)]
    [InlineData("Food:990", "Food:10", true, 10)]
    [InlineData("Food:1000", "Food:1", false, 0)]
    [InlineData("", "Premium:9223372036854775800", false, 9223372036854775707)]     // no sum overflows
    public void A_limit_is_applied_without_adding(string held, string offered, bool fits, long corrected)
    {
        Add(held);
        Assert.Equal(fits, Inventory.ApplyLimit(_town.Design.Amount(offered), out var amount));
        Assert.Equal(corrected, amount.Amount);
    }

    [Fact]
    public void Removing_many_tells_of_every_entry_and_removing_one_only_of_something()
    {
        Inventory.RemoveItems(_town.Design.Parse("Coins:2 Bell:0"), ItemSourceType.Admin, null);
        Inventory.RemoveItem(_town.Design.Amount("Bell:0"), ItemSourceType.Admin, null);
        // The list reports the entry of zero bells as well, while the single removal of zero stays
        // silent.
        Assert.Equal(["-Coins: 2 Admin", "-Bell: 0 Admin"], _events);
    }

    [Fact]
    public void A_thing_can_be_thrown_away_while_there_is_one()
    {
        Add("LuckyToken:1");
        _town.Run(new ItemInventory.DropItem(_town.Design["LuckyToken"]));
        Assert.Equal(0, Amount("LuckyToken"));
        Assert.False(new ItemInventory.DropItem(_town.Design["LuckyToken"]).Check(_town.Context));
    }

    /// <summary>
    /// The town has 100 premium, so 20 tokens at 5 each would be the most it can pay for. In the
    /// last case the price is 2^64 + 4, which would wrap round to an affordable 4 in 64 bits, so it
    /// must be refused.
    /// </summary>
    [Theory]
    [InlineData("LuckyToken:3", true)]                  // 3 at 5 premium each
    [InlineData("Food:60", true)]
    [InlineData("", true)]
    [InlineData("LuckyToken:21", false)]                // too dear
    [InlineData("Food:1001", false)]                    // no room
    [InlineData("Premium:1000000", false)]              // an item without a price isn't sold
    [InlineData("Pearls:1", false)]
    [InlineData("LuckyToken:5 MollyToken:-5", false)]   // negative amounts aren't refunded
    [InlineData("LuckyToken:3689348814741910324", false)]
    public void Missing_items_are_sold_for_what_they_are_worth(string items, bool sold)
    {
        var before = Inventory.ToString();
        var exchange = new ItemInventory.ExchangeItems(_town.Design.Parse(items));
        Assert.Equal(sold, exchange.Check(_town.Context));
        // Check only answers; it must not take or give anything.
        Assert.Equal(before, Inventory.ToString());
    }

    [Fact]
    public void An_exchange_takes_premium_and_gives_the_items()
    {
        _town.Run(new ItemInventory.ExchangeItems(_town.Design.Parse("LuckyToken:3")));
        // The price is taken before the items are given. Run repeats the command on a copy, but
        // that copy's inventory has no handlers from here, so each event appears once.
        Assert.Equal(["-Premium: 15 CurrencyExchange", "+LuckyToken: 3 CurrencyExchange"], _events);
    }

    /// <summary>
    /// Adds with the source Admin, which is why the expected events end in that word.
    /// </summary>
    private void Add(string items) => Inventory.AddItems(_town.Design.Parse(items), ItemSourceType.Admin, null);
    private long Amount(string item) => Inventory.GetItemAmount(_town.Design[item]).Amount;
}
