using Moxa.Content.Source;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>What many checks ask of a record, and how they complain about it.</summary>
public static class RecordQuestions
{
    /// <summary>Says what is wrong with a record, and names it.</summary>
    public static Problem Wrong(this Record record, string what) => new(record.Origin, $"{record}: {what}");

    /// <summary>Whether an item is a token, a storage, or whatever else there is.</summary>
    public static bool Is(this Record? item, ItemCategory kind) => item?.Text(nameof(CurrencyItem.ItemCategory)) == kind.ToString();

    /// <summary>The steps of a building, from the one it begins with to the last.</summary>
    public static IEnumerable<Record> Steps(this Record building) =>
        building.One(nameof(BuildingItem.InitialState))?.Chain(nameof(BuildingUpgradeData.Next)) ?? [];

    /// <summary>How much a step's building holds, makes, or has room for.</summary>
    public static long Worth(this Record? step, string metric) => step?.One(nameof(BuildingUpgradeData.Metrics))?.Number(metric) ?? 0;

    /// <summary>Whether these are all the tokens that one cat comes for, and nothing else.</summary>
    public static bool CallACat(this IReadOnlyList<(string Item, long Amount)> items, Design design) =>
        design.All<CatData>().Any(cat => cat.Items(nameof(CatData.Purchase)).SequenceEqual(items));
}
