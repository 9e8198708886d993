/*
 * Checks how an ItemArray merges, removes, compares, sorts and prints amounts, with short texts
 * such as "A:5 B:1" standing for whole arrays. Parse builds the array through Amount, the call
 * under test changes or queries it, and Text turns the result back, so that order and duplicates
 * show in one string comparison. The three items are static, so a letter means the same object in
 * both the array and the amount it is tested with.
 */
using System.Globalization;
using Shared.GameArea.Items;

namespace SharedTests.Items;

public class ItemArrayTests
{
    private static readonly Dictionary<string, Item> _items =
        new[] { "A", "B", "C" }.ToDictionary(name => name, Item (name) => new CurrencyItem { Name = name });

    /// <summary>"A:5 B:1" as an array.</summary>
    private static ItemArray Parse(string text) => new(text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Amount));

    /// <summary>
    /// The name is the first character and the number starts at the third, so names must be one
    /// letter long: "A:-6" gives item A with -6. A letter other than A, B or C throws a
    /// KeyNotFoundException.
    /// </summary>
    private static ItemAmount Amount(string text) => new(_items[text[..1]], long.Parse(text[2..], CultureInfo.InvariantCulture));

    /// <summary>
    /// Reads Name without a null check, so an entry without an item would throw here. The sorting
    /// test holds such an entry and therefore joins the entries itself.
    /// </summary>
    private static string Text(ItemArray items) => string.Join(" ", items.Select(item => $"{item.Item!.Name}:{item.Amount}"));

    /// <summary>
    /// With A listed twice, just the first entry changes: 5 - 6 = -1, and the negative entry stays
    /// in its place. A zero amount of a missing item still gets an entry.
    /// </summary>
    [Theory]
    [InlineData("A:5 B:1", "A:2", "A:7 B:1")]
    [InlineData("B:1", "A:2", "B:1 A:2")]
    [InlineData("", "A:0", "A:0")]
    [InlineData("A:5 B:1 A:1", "A:-6", "A:-1 B:1 A:1")]
    public void Merging_adds_to_the_first_entry_of_the_item(string before, string merged, string after)
    {
        var items = Parse(before);
        items.Merge(Amount(merged));
        Assert.Equal(after, Text(items));
    }

    [Fact]
    public void Merging_safely_leaves_out_what_is_nothing()
    {
        var items = new ItemArray();
        // Unlike Merge, which keeps "A:0" as an entry, SafeMerge drops it, along with null and
        // amounts without an item.
        items.SafeMerge([null, ItemAmount.None, new ItemAmount(null, 3), Amount("A:0"), Amount("B:2")]);
        items.SafeMerge((IEnumerable<ItemAmount?>?)null);
        Assert.Equal("B:2", Text(items));
    }

    /// <summary>
    /// The result tells whether the full amount was taken. Removing 10 from 5 + 3 takes the 8 there
    /// are and returns false, while a negative amount returns false and changes nothing.
    /// </summary>
    [Theory]
    [InlineData("A:5 A:3", "A:3", true, "A:5")]         // an entry with the same amount is removed
    [InlineData("A:5 A:3", "A:4", true, "A:4")]         // otherwise the last entry is reduced
    [InlineData("A:5 A:3", "A:10", false, "")]          // all that there is gets removed
    [InlineData("A:5", "A:5", true, "")]
    [InlineData("A:5", "A:0", true, "A:5")]
    [InlineData("A:5", "A:-1", false, "A:5")]
    [InlineData("B:1 A:5", "A:2", true, "B:1 A:3")]
    public void Removing_an_amount(string before, string removed, bool complete, string after)
    {
        var items = Parse(before);
        Assert.Equal(complete, items.RemoveAmount(Amount(removed)));
        Assert.Equal(after, Text(items));
    }

    [Fact]
    public void Removing_many_goes_on_after_one_that_is_missing()
    {
        var items = Parse("A:5 B:1");
        // C is missing, which makes the result false, but A is still reduced: 5 - 2 = 3.
        Assert.False(items.RemoveAmount(Parse("C:1 A:2")));
        Assert.Equal("A:3 B:1", Text(items));
    }

    /// <summary>
    /// Price entries of the same item count together: 2 + 2 = 4 is more than 3 but is covered by 3
    /// + 1. Comparing entry by entry would let the first row pass.
    /// </summary>
    [Theory]
    [InlineData("A:3", "A:2 A:2", false)]
    [InlineData("A:3 A:1", "A:2 A:2", true)]
    [InlineData("A:3", "A:1 B:1", false)]
    [InlineData("", "", true)]
    public void A_price_is_covered_when_each_item_is_in_sum(string held, string price, bool covered) =>
        Assert.Equal(covered, Parse(held).ContainsAmount(Parse(price)));

    [Fact]
    public void Containing_asks_for_enough_and_finding_for_the_same()
    {
        var items = Parse("A:5 B:1");
        // Zero of C counts as contained although there is no entry for C; asking for the item
        // itself gives false.
        var (enough, nothing, held) = (items.Contains(Amount("A:3")), items.Contains(Amount("C:0")), items.Contains(_items["C"]));
        Assert.Equal((true, true, false), (enough, nothing, held));
        // IndexOf and Remove compare the amount as well, so A:3 is not found in A:5.
        Assert.Equal(-1, items.IndexOf(Amount("A:3")));
        Assert.False(items.Remove(Amount("A:3")));
        Assert.Equal(1, items.IndexOf("B"));
    }

    [Fact]
    public void Arrays_are_equal_in_order_and_sort_by_name_then_amount()
    {
        Assert.False(Parse("A:1 B:1").Equals(Parse("B:1 A:1")));
        Assert.True(Parse("A:1 B:1").Equals(Parse("A:1 B:1")));
        var items = Parse("B:1 A:7 A:2");
        items.Add(ItemAmount.None);
        items.Sort();
        Assert.Equal("null: 0,A: 2,A: 7,B: 1", string.Join(",", items));
    }

    [Fact]
    public void Arrays_list_their_items_as_text()
    {
        Assert.Equal("Count: 0, Items: None", new ItemArray().ToString());
        Assert.Equal("Count: 2 Items: A: 5,B: 1", Parse("A:5 B:1").ToString());
    }

    /// <summary>
    /// The floor lifts 3 * 0.1 = 0.3 to 1 but leaves an amount of zero at zero, and 5 * 1.5 = 7.5
    /// becomes 8. The multiplier is a double because attributes can't hold a decimal.
    /// </summary>
    [Theory]
    [InlineData("A:3", 0.1, 1, 1)]
    [InlineData("A:0", 0.1, 1, 0)]
    [InlineData("A:5", 1.5, 1, 8)]
    public void A_multiplied_amount_has_a_floor(string amount, double multiplier, long floor, long expected) =>
        Assert.Equal(expected, Amount(amount).MultiplyWithMin((decimal)multiplier, floor).Amount);
}
