using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;
using Shared.TreasureHunting.Boards;
using Shared.Utilities;

namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>The settings of the dungeon.</summary>
[ProtoContract(352)]
public class DungeonConfigModel : Model, ILevelEnergyInfoProvider
{
    private static readonly TimeSpan _week = TimeSpan.FromDays(7);

    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The first map of every run. The maps after it lead back to it.</summary>
    [ProtoMember(2)] public ThWaveConfigModel StartWave { get; private set; }

    /// <summary>The time after the dungeon was unlocked in which <see cref="_trialToken"/> is the token of the week.</summary>
    [ProtoMember(4)] private TimeSpan _trialDuration;
    [ProtoMember(5)] private Item? _trialToken;

    /// <summary>The energy after every refill.</summary>
    [ProtoMember(6)] public int Energy { get; private set; }
    [ProtoMember(7)] public int StartCostEnergy { get; private set; }

    /// <summary>The number of free refills for each day of the week, from Sunday on.</summary>
    [ProtoMember(8)] private int[] _freeCharges;

    /// <summary>The price of each further refill on the same day. The last price also applies to all later ones.</summary>
    [ProtoMember(9)] private int[] _chargeCost;

    /// <summary>The tokens that take turns as the token of the week.</summary>
    [ProtoMember(10)] private Item[] _tokensQueue;
    [ProtoMember(11)] public int MaxModsPerWave { get; private set; }
    [ProtoMember(12)] public int MaxTargetsPerWave { get; private set; }
    [ProtoMember(13)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(14)] public int RestoreEnergyThreshold { get; private set; }
    [ProtoMember(15)] public int TileEnergy { get; private set; }
    [ProtoMember(16)] public int ModEnergy { get; private set; }
    [ProtoMember(17)] public ThTargetTypeModel TargetModel { get; private set; }
    [ProtoMember(18)] public ThModTypeModel ModModel { get; private set; }
    [ProtoMember(19)] private Reward[]? _goldChestRewards;

    /// <summary>The number of the reward that follows the last of the <see cref="GoldChestRewards"/>, counted from 1.</summary>
    [ProtoMember(20)] public int GoldChestRepeatIndex { get; private set; }

    /// <summary>
    /// The number of maps after which the count of empty silver chests starts again. Until then, at most <see cref="TotalEmptyChests"/> are
    /// empty.
    /// </summary>
    [ProtoMember(21)] public int TotalLevelsForEmptyChests { get; private set; }
    [ProtoMember(22)] public int TotalEmptyChests { get; private set; }
    [ProtoMember(23)] public int EmptyChestsPerLevel { get; private set; }

    public IReadOnlyList<Reward> GoldChestRewards => _goldChestRewards ?? [];

    public int GetFreeCharges(DateTime time) => Math.Max(1, _freeCharges[(int)time.DayOfWeek]);

    /// <param name="attempt">The number of refills that were already paid for on that day.</param>
    public int GetChargeCost(int attempt) => _chargeCost.AtOrNearest(attempt);

    /// <summary>Returns the token of the week. Weeks begin on Mondays at midnight.</summary>
    /// <param name="current">The time for which the token is wanted.</param>
    /// <param name="initialize">The time at which the dungeon was unlocked.</param>
    public Item? GetCurrentToken(DateTime current, DateTime initialize) =>
        current - initialize < _trialDuration ? _trialToken : _tokensQueue[current.Ticks / _week.Ticks % _tokensQueue.Length];

    /// <inheritdoc cref="GetCurrentToken"/>
    /// <summary>Returns the time for which the current token of the week still counts.</summary>
    public TimeSpan GetTokenOfWeekRemainingTime(DateTime current, DateTime initialize)
    {
        var sinceStart = current - initialize;
        return sinceStart <= _trialDuration ? _trialDuration - sinceStart : _week - TimeSpan.FromTicks(current.Ticks % _week.Ticks);
    }
}
