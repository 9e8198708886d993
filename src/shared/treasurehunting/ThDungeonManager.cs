using Game.Protobuf;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;
using Shared.Utilities;
using Util;

namespace Shared.TreasureHunting;

/// <summary>
/// The dungeon. A run leads through one map after another until the dungeon's energy is used up, and brings tokens of the week.
/// </summary>
[ProtoContract(354)]
public sealed partial class ThDungeonManager : IThManager
{
    private const int MillisecondsPerDay = 24 * 60 * 60 * 1000;

    private Map? _map;
    private DungeonBoardPlan? _mapPlan;

    public ThDungeonManager()
    {
    }

    public ThDungeonManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        _rand = new(gameArea.CurrentTime.Ticks);
        ResetEmptyChests();
        GameSeed = _rand.Next();
        Initialize();
    }

    /// <summary>Raised after a free refill.</summary>
    public event Action? Recharged;

    [ProtoReference] public GameAreaState GameArea { get; private set; }

    /// <summary>When the dungeon was unlocked. <see cref="DateTime.MinValue"/> while it is locked.</summary>
    [ProtoMember(1)] private DateTime _activationTime;
    [ProtoMember(2)] private Rand _rand;

    /// <summary>The settings of the current map. Between two runs, those of the first map.</summary>
    [ProtoMember(3)] public ThWaveConfigModel WaveConfig { get; private set; }
    [ProtoMember(8)] public long GameSeed { get; private set; }
    [ProtoMember(9)] public int Energy { get; private set; }
    [ProtoMember(10)] private DateTime _nextChargeTime;

    /// <summary>How many refills were paid for today.</summary>
    [ProtoMember(11)] private int _restoreEnergyCount;

    /// <summary>The ids of the cats in the current run. Null if there is none.</summary>
    [ProtoMember(12)] private long[]? _catIds;

    /// <summary>The items that were gathered in this run so far.</summary>
    [ProtoMember(13)] private ItemArray _gatheredResources = new();

    /// <summary>How many maps of this run are done.</summary>
    [ProtoMember(14)] public int DungeonResult { get; private set; }
    [ProtoMember(15)] public int TotalDungeonsPlayed { get; private set; }

    /// <summary>The token of the week, and how many of them the player has won.</summary>
    [ProtoMember(16)] private ItemAmount? _currentTokenInfo;
    [ProtoMember(17)] public int BestDungeonResultForToken { get; private set; }
    [ProtoMember(19)] private int _goldChestIndex;

    /// <summary>The number of maps, including the current one, until <see cref="_emptyChests"/> is reset to its maximum.</summary>
    [ProtoMember(20)] private int _levelsForEmptyChests;

    /// <summary>How many silver chests may still be empty until the reset.</summary>
    [ProtoMember(21)] private int _emptyChests;

    /// <summary>Completes when the next free refill is due.</summary>
    [ProtoMember(22)] private GameAreaTimer _timer;

    public DungeonConfigModel Config => GameArea.Config.DungeonConfigModel;
    public bool IsActivated => _activationTime > DateTime.MinValue;
    public bool IsGameStarted => _catIds is not null;
    public Item? CurrentToken => _currentTokenInfo?.Item;
    public ItemAmount? CurrentTokenAmount => _currentTokenInfo;
    public IReadOnlyItemArray GatheredResources => _gatheredResources;

    public ItemAmount CostOfRecharge => new(GameArea.Config.PremiumItem, Config.GetChargeCost(_restoreEnergyCount));
    public bool CanRestoreEnergy => Energy <= Config.RestoreEnergyThreshold;
    public bool IsEnergyEnough => Energy > Config.StartCostEnergy;
    public DateTime NextChargeTime => _nextChargeTime;
    public TimeSpan NextRechargeRemainingTime => _nextChargeTime - GameArea.CurrentTime;
    public TimeSpan NextTokenRemainingTime => Config.GetTokenOfWeekRemainingTime(GameArea.CurrentTime, _activationTime);

    public ILevelEnergyInfoProvider LevelEnergyInfo => Config;
    public DeterministicLevel? DeterministicLevel => null;

    /// <summary>The input from which the next board is generated.</summary>
    public DungeonBoardPlan BoardPlan =>
        new(GameArea, Config, GameSeed, WaveConfig, GetRewardForGoldChest(), CurrentToken, _emptyChests, GetSilverChestCount());

    /// <summary>
    /// The board for <see cref="GameSeed"/>. Until a run begins, it is generated again when its input changes, such as the token of the
    /// week.
    /// </summary>
    public Map Map
    {
        get
        {
            if (IsGameStarted && _map?.Seed == GameSeed) return _map;
            var plan = BoardPlan;
            if (_map is null || plan != _mapPlan) (_map, _mapPlan) = (plan.Generate(), plan);
            return _map;
        }
    }

    /// <remarks>Newer design data may have fewer rewards than the saved index requires. Then this is the last one.</remarks>
    public Reward GetRewardForGoldChest() => Config.GoldChestRewards[Math.Min(_goldChestIndex, Config.GoldChestRewards.Count - 1)];

    /// <summary>Counts the silver chests from the current map up to the next reset of <see cref="_emptyChests"/>.</summary>
    public int GetSilverChestCount()
    {
        var count = 0;
        var wave = WaveConfig;
        for (var i = 0; i < _levelsForEmptyChests; i++, wave = wave.Next)
            count += GetChests(wave).Where(chest => !chest.Model.IsGoldChest).Sum(chest => chest.Amount);
        return count;
    }

    /// <summary>How many maps come before the next one with a gold chest. 0 if the current map has one.</summary>
    public int GetLevelsToNextGoldChest()
    {
        var (count, wave) = (0, WaveConfig);
        while (Config.TargetModel.GetDifficulty(wave.TargetDifficulty) is DungeonFindDoorDifficultyModel
            && !GetChests(wave).Any(chest => chest.Model.IsGoldChest))
        {
            wave = wave.Next;
            count++;
            if (wave == WaveConfig) break;
        }
        return count;
    }

    public string GetName() => $"DungeonLevel_{WaveConfig.Name}_0_seed({GameSeed})";

    /// <summary>Ignores the order, because all maps of the dungeon use the same kinds of obstacles and targets.</summary>
    public ThModTypeModel GetWaveModConfig(int order) => Config.ModModel;

    /// <inheritdoc cref="GetWaveModConfig"/>
    public ThTargetTypeModel GetWaveTargetConfig(int order) => Config.TargetModel;

    public ThDebugInfo GetDebugInfo() => new(
        $"W:{WaveConfig.Index}={WaveConfig.Name}",
        $"Golden chest index: {_goldChestIndex}",
        $"Empty chest: D({_levelsForEmptyChests}) C({_emptyChests}) L({CountEmptyChests()})");

    private DungeonChest[] GetChests(ThWaveConfigModel wave) =>
        Config.TargetModel.GetDifficulty(wave.TargetDifficulty) is DungeonFindDoorDifficultyModel difficulty ? difficulty.Chests : [];

    private int CountEmptyChests() => Map.TargetInfos.Count(target => target.IsEmptyChest);

    private void ResetEmptyChests() => (_levelsForEmptyChests, _emptyChests) = (Config.TotalLevelsForEmptyChests, Config.TotalEmptyChests);

    private List<Cat> GetStartedTeam() => IsGameStarted
        ? GameArea.GetUnits<Cat>(_catIds!, throwIfNotFound: false)
        : throw new InvalidOperationException("Dungeon is not started");

    private bool IsPossible(ItemArray gathered)
    {
        // Without gathered items, don't generate the board: a team must be able to come home even if the generator fails.
        if (gathered.IsEmpty()) return true;
        var generated = new ItemArray();
        foreach (var target in Map.TargetInfos) generated.SafeMerge(target.ChestContent);
        return GameArea.IsPossible(gathered, generated);
    }

    /// <summary>Stores the remaining energy and the gathered items when the team leaves a map.</summary>
    private void LeaveMap(int energyLeft, ItemArray gathered)
    {
        Energy = Math.Clamp(energyLeft, 0, Config.Energy);
        _gatheredResources.SafeMerge(gathered);
    }

    /// <summary>Goes on to the next map.</summary>
    private void NextMap()
    {
        DungeonResult++;
        TotalDungeonsPlayed++;
        BestDungeonResultForToken = Math.Max(BestDungeonResultForToken, DungeonResult);

        _emptyChests = Math.Max(0, _emptyChests - CountEmptyChests());
        if (--_levelsForEmptyChests == 0) ResetEmptyChests();
        if (Map.TargetInfos.Any(target => target.IsGoldChest) && ++_goldChestIndex >= Config.GoldChestRewards.Count)
            _goldChestIndex = Config.GoldChestRepeatIndex - 1;

        WaveConfig = WaveConfig.Next;
        GameSeed = _rand.Next();
    }

    /// <summary>Ends the run. The next one begins with the first map.</summary>
    private void EndRun()
    {
        _currentTokenInfo = _currentTokenInfo?.Add(_gatheredResources.GetAmount(CurrentToken));
        _catIds = null;
        DungeonResult = 0;
        _goldChestIndex = 0;
        ResetEmptyChests();
        WaveConfig = Config.StartWave;
        GameSeed = _rand.Next();
    }

    private void HandleLogicUpdate()
    {
        if (IsActivated)
        {
            RechargeEnergy(force: false);
        }
        else if (GameArea.CheckRequirements([Config.UnlockRequirement]))
        {
            _activationTime = GameArea.CurrentTime;
            RechargeEnergy(force: true);
        }
    }

    private void HandleDayChanged()
    {
        if (!IsActivated) return;
        _restoreEnergyCount = 0;
        RechargeEnergy(force: true);
    }

    /// <summary>Refills the energy if a refill is due. Between two runs, also updates the token of the week.</summary>
    /// <param name="force">Whether to refill the energy even if no refill is due.</param>
    private void RechargeEnergy(bool force)
    {
        var now = GameArea.CurrentTime;
        if (!IsGameStarted) UpdateToken(Config.GetCurrentToken(now, _activationTime));
        if (now < _nextChargeTime && !force) return;

        Energy = Config.Energy;
        SetNextChargeTime(now);
        Recharged.TryInvoke();
    }

    private void SetNextChargeTime(DateTime now)
    {
        var charges = Config.GetFreeCharges(now);
        if (charges == 1)
        {
            _nextChargeTime = now.Date.AddDays(1);      // Needs no timer: HandleDayChanged does the next refill.
            return;
        }
        var period = TimeSpan.FromMilliseconds(MathExtension.DivideAndRound(MillisecondsPerDay, charges));
        _nextChargeTime = now.Date + period * (now.TimeOfDay.Ticks / period.Ticks + 1);
        _timer.Activate(_nextChargeTime - now);
    }

    private void UpdateToken(Item? token)
    {
        if (_currentTokenInfo is not null && _currentTokenInfo.Item == token) return;
        _currentTokenInfo = new(token, 0);
        BestDungeonResultForToken = 0;
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        _timer ??= new(GameArea);

        // Newer design data may not contain the saved map, or items that were found before.
        WaveConfig ??= Config.StartWave;
        _gatheredResources = new(_gatheredResources.Where(found => found.Item is not null));

        GameArea.DayChanged += HandleDayChanged;
        GameArea.LogicUpdated += HandleLogicUpdate;
    }
}
