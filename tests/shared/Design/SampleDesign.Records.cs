/*
 * Holds the helpers that turn short arguments into the records for items, buildings, player levels
 * and land. The two Add methods also register what they make in _items, while the others only
 * return their record for the caller to link.
 */
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Requirements;
using Shared.Utilities;
using static SharedTests.Design.Records;

namespace SharedTests.Design;

/// <content>How the records are made.</content>
public sealed partial class SampleDesign
{
    private void Add(string name, ItemCategory category) => _items.Add(name, new CurrencyItem { Name = name, ItemCategory = category });

    /// <summary>
    /// Each level is named after its own Level number, but the links follow the order of the
    /// arguments, so pass them in ascending order. The first becomes the InitialState, so at least
    /// one is needed.
    /// </summary>
    private BuildingItem Add(string name, ItemCategory category, params BuildingUpgradeData[] levels)
    {
        for (var i = 0; i < levels.Length; i++)
            levels[i].With(new { Name = $"{name}{levels[i].Level}", Next = levels.ElementAtOrDefault(i + 1) });
        var building = new BuildingItem { Name = name, TitleID = new($"{name}.title"), ItemCategory = category, InitialState = levels[0] };
        _items.Add(name, building);
        return building;
    }

    private BuildingUpgradeData Level(
        int level, int seconds, BuildingUpgradeMetrics? metrics, string price = "",
        Reward? reward = null, params Requirement[] requirements) =>
        Make<BuildingUpgradeData>(new
        {
            Level = level, ConstructionDuration = seconds, Metrics = metrics, _price = Parse(price), Reward = reward, _requirements = requirements,
        });

    private static StorageMetrics Capacity(long capacity) =>
        Make<StorageMetrics>(new { _resourceCapacity = capacity, _incomePerHour = 1000L });

    /// <summary>
    /// Coins, food and materials share one daily multiplier, and the long-term ones are 3 in every
    /// town hall.
    /// </summary>
    private static TownHallMetrics TownHallMetrics(int premium, decimal daily) => Make<TownHallMetrics>(new
    {
        _dailyPremiumReward = premium,
        _dailyCoinsRewardMultiplier = daily, _dailyFoodRewardMultiplier = daily, _dailyMaterialsRewardMultiplier = daily,
        _longTermCoinsRewardMultiplier = 3m, _longTermFoodRewardMultiplier = 3m, _longTermMaterialsRewardMultiplier = 3m,
    });

    private static PlayerLevelData PlayerLevel(int level, int experience) =>
        new() { Name = $"Player{level}", Level = level, CumulativeExperience = experience };

    /// <summary>A grid of free cells, drawn with the ids of the expansions they belong to.</summary>
    private static GridCellsData Grid(params string[] rows)
    {
        // Each character is one cell and must be a digit. The rows "001" and "112" give a width of
        // 3, a height of 2 and the ids 0, 0, 1, 1, 1, 2. Width comes from the first row, so all
        // rows need its length.
        var ids = string.Concat(rows).Select(cell => (byte)(cell - '0')).ToArray();
        // One zero byte for each cell, used both for the states and for the heights, which makes
        // the ground free and level.
        var free = Packed(new byte[ids.Length]);
        return Make<GridCellsData>(new
        {
            Name = "Ground", Width = rows[0].Length, Height = rows.Length,
            CellStates = new CellState[ids.Length], CellStatesCompressed = free,
            CellIds = ids, CellIdsCompressed = Packed(ids),
            CellHeightsCompressed = free,
        });

        static string Packed(byte[] cells) => Convert.ToBase64String(CompressionUtils.Compress(cells));
    }

    /// <summary>
    /// An amount of 0 means that the land is open from the start.
    /// </summary>
    private static ExpansionData Expansion(byte id, int amount) => Make<ExpansionData>(new
    {
        Name = $"Land{id}", ExpansionId = id, StartUnlocked = amount == 0, UnlockAmount = amount,
    });

    /// <summary>
    /// The name comes from the building alone, so a second one of the same kind would get the same
    /// name.
    /// </summary>
    private static InitialBuilding Standing(BuildingItem building, int x, int y) =>
        new() { Name = $"First{building.Name}", Building = building, X = x, Y = y };
}
