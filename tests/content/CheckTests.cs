/*
 * Writes small designs with one mistake each and compares the exact problem that a content check
 * reports, with its file, line and suggestion. Most cases go through `Finds`, which adds the
 * tested file to a design that already has the record Coins. The tests of tables and of shipped
 * names build their designs themselves, because they need several files or two states of one file.
 */
using Moxa.Content;
using Moxa.Content.Checks;

namespace ContentTests;

public class CheckTests
{
    /// <summary>
    /// The only currency in most cases, which is why it is the name suggested for an unknown
    /// record, even for 'Fish'.
    /// </summary>
    private const string Coins = """[{ "Name": "Coins" }]""";

    /// <summary>
    /// The misspelt option has to give exit code 1.
    /// </summary>
    [Fact]
    public void A_mistyped_command_fails() => Assert.Equal(1, Program.Main(["check", "--dep"]));

    [Theory]
    [InlineData("""[{ "Name": "Coins" }]""", "design/RateData.json:1: the name 'Coins' is taken: design/CurrencyItem.json:1.")]
    [InlineData("""[{ "TimeInMin": [1] }]""", "design/RateData.json:1: a record needs a Name.")]
    [InlineData("""[{ "Name": "a:b" }]""", "design/RateData.json:1: the name 'a:b' holds a ':' or ';'.")]
    public void Duplicate_missing_and_invalid_names_are_found(string rate, string problem) =>
        Finds<NamesAreUnique>("RateData.json", rate, problem);

    [Theory]
    [InlineData("""[{ "Name": "Rate",\n"Times": [1] }]""", "design/RateData.json:2: Rate: RateData has no field 'Times'. Did you mean 'Name'?")]
    [InlineData("""[{ "Name": "Rate",\n"__classType": "Shared.Opinion" }]""", "design/RateData.json:2: Rate: there is no class 'Shared.Opinion' that could stand here.")]
    public void Unknown_fields_are_found(string rate, string problem) =>
        Finds<FieldsExist>("RateData.json", rate.Replace("\\n", "\n"), problem);

    [Theory]
    [InlineData("""[{ "Name": "Game", "Items": ["Coins", "Coin"] }]""", "design/GameAreaData.json:1: Game: there is no 'Coin'. Did you mean 'Coins'?")]
    [InlineData("""[{ "Name": "Game", "Cats": ["Coins"] }]""", "design/GameAreaData.json:1: Game: 'Coins' is a CurrencyItem, and a CatData belongs here.")]
    [InlineData("""[{ "Name": "Game", "InitialItems": { "list": [{ "Item": "Fish" }] } }]""", "design/GameAreaData.json:1: Game: there is no 'Fish'. Did you mean 'Coins'?")]
    public void References_to_missing_or_unsuitable_records_are_found(string game, string problem) =>
        Finds<MentionedRecordsExist>("GameAreaData.json", game, problem);

    /// <summary>
    /// The part of the file name before the first dot names the class, so `CurrencyItem.fish.json`
    /// adds currencies next to `CurrencyItem.json` instead of replacing it.
    /// </summary>
    [Theory]
    [InlineData("""[{ "Name": "Fish", "MaxInventoryAmount": "many" }]""", "design/CurrencyItem.fish.json:1: Fish: MaxInventoryAmount takes a whole number, and not \"many\".")]
    [InlineData("""[{ "Name": "Fish", "ItemCategory": "Swimming" }]""", "design/CurrencyItem.fish.json:1: Fish: ItemCategory can't be 'Swimming'. Did you mean 'Building'?")]
    public void Values_of_the_wrong_type_are_found(string fish, string problem) =>
        Finds<ValuesFit>("CurrencyItem.fish.json", fish, problem);

    [Fact]
    public void A_mistake_in_a_table_is_reported_with_its_line()
    {
        using var design = new TestDesign().Write("CurrencyItem.json", Coins).Write("steps.tsv", "step\tprice\nBarn1\tCoins:5\nBarn2\tCoins:5 Coin:3\n")
            .Write("BuildingUpgradeData.json", """[{ "each": "steps", "Name": "{step}", "_price": { "list": [{ "each": "{price}", "Item": "{1}", "Amount": "{2}" }] } }]""");
        Assert.Equal(["design/BuildingUpgradeData.json:1 (design/steps.tsv:3): Barn2: there is no 'Coin'. Did you mean 'Coins'?"],
            design.Problems<MentionedRecordsExist>());
    }

    [Fact]
    public void A_removed_record_that_players_have_is_reported()
    {
        using var design = new TestDesign().Write("CurrencyItem.json", """[{ "Name": "Coins" }, { "Name": "Pearls" }]""")
            .Write("../texts/en.tsv", "key\ttext\n");
        // The list of shipped names has to be written while Pearls is still there, since the check
        // compares the design with that list.
        ShippedNamesStay.Write(design.ReadAll());
        Assert.Empty(design.Problems<ShippedNamesStay>());
        // The new name Shells is no problem; only the missing Pearls is reported.
        design.Write("CurrencyItem.json", """[{ "Name": "Coins" }, { "Name": "Shells" }]""");
        Assert.Equal(["design/shipped.tsv:2: players have a CurrencyItem 'Pearls', so the name has to stay."],
            design.Problems<ShippedNamesStay>());
    }

    /// <summary>
    /// The comparison is with a list of one, so a second problem fails the case as well as a
    /// missing one.
    /// </summary>
    private static void Finds<T>(string file, string text, string problem) where T : ICheck, new()
    {
        using var design = new TestDesign().Write("CurrencyItem.json", Coins).Write(file, text);
        Assert.Equal([problem], design.Problems<T>());
    }
}
