using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>Queries and messages about records that many checks share.</summary>
public static class RecordQuestions
{
    /// <summary>Creates a problem that names the record.</summary>
    public static Problem Wrong(this Record record, string what) => new(record.Origin, $"{record}: {what}");

    /// <summary>Whether an item belongs to a category, such as tokens or storages.</summary>
    public static bool Is(this Record? item, ItemCategory kind) => item?.Text(nameof(CurrencyItem.ItemCategory)) == kind.ToString();

    /// <summary>The steps of a building, from the one it begins with to the last.</summary>
    public static IEnumerable<Record> Steps(this Record building) =>
        building.One(nameof(BuildingItem.InitialState))?.Chain(nameof(BuildingUpgradeData.Next)) ?? [];

    /// <summary>The wave that a field names, and those that follow it.</summary>
    public static List<Record> Waves(this Record config, string first) =>
        [.. config.One(first)?.Chain(nameof(ThWaveConfigModel.Next)) ?? []];

    /// <summary>Whether the last wave leads back to the first.</summary>
    public static bool IsRing(this List<Record> waves) =>
        waves is [var first, ..] && waves[^1].One(nameof(ThWaveConfigModel.Next)) == first;

    /// <summary>The tutorial waves, with which the hunts begin. They are played only once.</summary>
    public static List<Record> Lessons(this Record hunts) =>
        [.. hunts.Waves(nameof(ThConfigModel.StartWave)).TakeWhile(wave => wave.Is<ThTutorialWaveConfigModel>())];

    /// <summary>The energy of the weakest cat there is.</summary>
    public static long LeastEnergy(this Design design) =>
        design.All<CatLevelData>().Select(level => level.Number(nameof(CatLevelData.MaxEnergy))).DefaultIfEmpty(long.MaxValue).Min();

    /// <summary>The buildings of a new town.</summary>
    public static List<Record> InitialBuildings(this Record game) =>
        [.. game.Many(nameof(GameAreaData.InitialBuildings)).Select(place => place.One(nameof(InitialBuilding.Building))).OfType<Record>()];

    public static bool Stores(this Record building, string? item) =>
        building.Is(ItemCategory.Storage) && building.Text(nameof(BuildingItem.ResourceItem)) == item;

    /// <summary>A number from the step's metrics, such as how much the building can store. 0 if the step has no metrics.</summary>
    public static long Worth(this Record? step, string metric) => step?.One(nameof(BuildingUpgradeData.Metrics))?.Number(metric) ?? 0;

    /// <summary>Whether the items are exactly the tokens that one cat costs.</summary>
    public static bool CallACat(this IReadOnlyList<(string Item, long Amount)> items, Design design) =>
        design.All<CatData>().Any(cat => cat.Items(nameof(CatData.Purchase)).SequenceEqual(items));
}
