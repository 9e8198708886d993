/*
 * Shows how a written series grows into records from table rows, weeks or the records of a class,
 * and what is said when it can't be read. Each test writes a small design into its own
 * `TestDesign` and reads it back. The expected records are compared as compact JSON in the order
 * in which they come out.
 */
using Moxa.Content.Source;

namespace ContentTests;

public class SeriesTests
{
    /// <summary>
    /// Three rows: two steps of Barn, of which only the second has a note, and one of Hall with
    /// neither price nor note. The empty cells matter to the cases below.
    /// </summary>
    private const string Steps = "model\tlevel\tprice\tnote\nBarn\t1\tCoins:50 Planks:3\t\nBarn\t2\tCoins:90\tlast\nHall\t1\t\t\n";

    /// <summary>
    /// With `chain`, `next` is the following row of the same model, so Barn 2 and Hall 1 have none
    /// and lose the field `Next`. `note?` asks for a filled cell, and an empty price drops the
    /// whole `_price`. In the nested series `where` with only a column name takes the rows that
    /// agree with the outer row, whose `roof` stays usable inside. The weeks start on Fridays
    /// within the range, the 1st and the 8th; the 15th is too late, though the last Monday may lie
    /// past the end.
    /// </summary>
    [Theory]
    [InlineData("""{ "each": "steps", "Name": "{model}{level}" }""", """{"Name":"Barn1"} {"Name":"Barn2"} {"Name":"Hall1"}""")]
    [InlineData("""{ "each": "steps", "chain": "model", "Name": "{level}", "Next": "{model}{next.level}" }""", """{"Name":"1","Next":"Barn2"} {"Name":"2"} {"Name":"1"}""")]
    [InlineData("""{ "each": "steps", "where": "model=Barn,note?", "Name": "{model}{level}" }""", """{"Name":"Barn2"}""")]
    [InlineData("""{ "each": "steps", "where": "level=1", "Name": "{model}", "_price": { "list": [{ "each": "{price}", "Item": "{1}", "Amount": "{2}" }] } }""",
        """{"Name":"Barn","_price":{"list":[{"Item":"Coins","Amount":"50"},{"Item":"Planks","Amount":"3"}]}} {"Name":"Hall"}""")]
    [InlineData("""{ "each": "halls", "is": { "each": "steps", "where": "model", "Name": "{model}{level}{roof}" } }""", """{"Name":"Hall1red"}""")]
    [InlineData("""{ "each": "weeks 2027-01-01 to 2027-01-10", "Name": "{number}.{turn}", "StartTime": "{friday}", "FinishTime": "{monday}" }""",
        """{"Name":"1.1","StartTime":"2027-01-01","FinishTime":"2027-01-04"} {"Name":"2.2","StartTime":"2027-01-08","FinishTime":"2027-01-11"}""")]
    public void A_series_becomes_a_record_for_each_of_its_rows(string written, string records)
    {
        using var design = new TestDesign()
            .Write("town/BuildingUpgradeData.json", $"[{written}]")
            .Write("town/steps.tsv", Steps)
            .Write("town/halls.tsv", "model\troof\nHall\tred\n");
        Assert.Equal(records,
            string.Join(" ", design.Read().Records.Select(record => record.Json.ToString(Newtonsoft.Json.Formatting.None))));
    }

    [Fact]
    public void A_list_can_hold_every_record_of_a_class_from_anywhere()
    {
        // `Item` stands for currencies and buildings alike, and the folders of their files make no
        // difference. `is` puts the bare name into the list instead of an object.
        using var design = new TestDesign()
            .Write("a/GameAreaData.json", """[{ "Name": "GameAreaData", "Items": [{ "each": "Item", "is": "{Name}" }] }]""")
            .Write("b/CurrencyItem.json", """[{ "Name": "Coins" }]""")
            .Write("c/BuildingItem.json", """[{ "Name": "Barn" }]""");
        Assert.Equal(["Coins", "Barn"], design.Read().Game!.Many("Items").Select(item => item.Name));
    }

    [Theory]
    [InlineData("RateData.json", "[\n{ \"Name\": }]", "design/RateData.json:2: ")]
    [InlineData("Wish.json", "[]", "design/Wish.json:1: the file's name isn't")]
    [InlineData("RateData.json", "[{ \"each\": \"steps\",\n \"Name\": \"{colour}\" }]", "design/RateData.json:2: there is no column 'colour' here.")]
    [InlineData("RateData.json", "[\n{ \"each\": \"stairs\" }]", "design/RateData.json:2: there is no table, map or class 'stairs'.")]
    public void What_cant_be_read_says_where(string file, string text, string message)
    {
        // The table is written for each case, so that the unknown column is the only thing wrong
        // in the third.
        using var design = new TestDesign().Write(file, text).Write("steps.tsv", Steps);
        // Only the beginning is compared, so the first case fixes the place and leaves the wording
        // after it open.
        Assert.StartsWith(message, Assert.Throws<ContentException>(design.Read).Message, StringComparison.Ordinal);
    }
}
