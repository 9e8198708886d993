using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;
using Shared.TreasureHunting.Boards;
using Shared.Utilities;

namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>The rules of the dungeon.</summary>
[ProtoContract(352)]
public class DungeonConfigModel : Model, ILevelEnergyInfoProvider
{
    private static readonly TimeSpan _week = TimeSpan.FromDays(7);

    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The first map of every run. The waves after it lead back to it.</summary>
    [ProtoMember(2)] public ThWaveConfigModel StartWave { get; private set; }

    /// <summary>How long <see cref="_trialToken"/> is the token of the week after the dungeon was unlocked.</summary>
    [ProtoMember(4)] private TimeSpan _trialDuration;
    [ProtoMember(5)] private Item? _trialToken;

    /// <summary>The energy after every refill.</summary>
    [ProtoMember(6)] public int Energy { get; private set; }
    [ProtoMember(7)] public int StartCostEnergy { get; private set; }

    /// <summary>Free refills a day, from Sunday to Saturday.</summary>
    [ProtoMember(8)] private int[] _freeCharges;

    /// <summary>The price of each further refill on the same day. The last price also applies to all later ones.</summary>
    [ProtoMember(9)] private int[] _chargeCost;

    /// <summary>The tokens of the weeks, in turn.</summary>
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

    /// <summary>After the last of the <see cref="GoldChestRewards"/>, this one follows, counted from 1.</summary>
    [ProtoMember(20)] public int GoldChestRepeatIndex { get; private set; }

    /// <summary>The number of maps in which at most <see cref="TotalEmptyChests"/> silver chests are empty.</summary>
    [ProtoMember(21)] public int TotalLevelsForEmptyChests { get; private set; }
    [ProtoMember(22)] public int TotalEmptyChests { get; private set; }
    [ProtoMember(23)] public int EmptyChestsPerLevel { get; private set; }

    public IReadOnlyList<Reward> GoldChestRewards => _goldChestRewards ?? [];

    public int GetFreeCharges(DateTime time) => Math.Max(1, _freeCharges[(int)time.DayOfWeek]);

    /// <param name="attempt">How many were paid for on that day already.</param>
    public int GetChargeCost(int attempt) => _chargeCost.AtOrNearest(attempt);

    /// <summary>The token of the week. Weeks begin on Mondays at midnight.</summary>
    /// <param name="current">The moment that is asked about.</param>
    /// <param name="initialize">When the dungeon was opened.</param>
    public Item? GetCurrentToken(DateTime current, DateTime initialize) =>
        current - initialize < _trialDuration ? _trialToken : _tokensQueue[current.Ticks / _week.Ticks % _tokensQueue.Length];

    /// <inheritdoc cref="GetCurrentToken"/>
    /// <summary>How long the token stays.</summary>
    public TimeSpan GetTokenOfWeekRemainingTime(DateTime current, DateTime initialize)
    {
        var sinceStart = current - initialize;
        return sinceStart <= _trialDuration ? _trialDuration - sinceStart : _week - TimeSpan.FromTicks(current.Ticks % _week.Ticks);
    }
}
