using Game.Protobuf;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting;

/// <summary>
/// Treasure hunts: the player's progress, and the current team. The waves of a level are repeated until enough hunts were easy for the
/// player, each time with other targets and obstacles.
/// </summary>
[ProtoContract(285)]
public sealed partial class TreasureHuntingManager : IThManager
{
    private Map? _map;
    private object? _mapKey;

    public TreasureHuntingManager()
    {
    }

    public TreasureHuntingManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        _levelRandom = new(gameArea.CurrentTime.Ticks);
        NextLevel();
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private Rand _levelRandom;

    /// <summary>The settings of the current hunt, or of the next one.</summary>
    [ProtoMember(2)] public ThWaveConfigModel WaveConfig { get; private set; }
    [ProtoMember(3)] public ThLevelConfigModel LevelConfig { get; private set; }
    [ProtoMember(4)] private ThTargetTypeModel[] _waveTargets;
    [ProtoMember(5)] private ThModTypeModel[] _waveMods;
    [ProtoMember(6)] private int _gatheredPoints;

    /// <summary>The ids of the cats in the current hunt. Null if there is none.</summary>
    [ProtoMember(7)] private long[]? _catIds;
    [ProtoMember(8)] public long GameSeed { get; private set; }

    /// <summary>How many hunts were successful. Failed ones don't count.</summary>
    [ProtoMember(9)] public int GamesPlayed { get; private set; }

    public ThConfigModel Config => GameArea.Config.ThConfigModel;
    public bool IsGameStarted => _catIds is not null;
    public int GatheredPoints => _gatheredPoints;
    public ILevelEnergyInfoProvider LevelEnergyInfo => LevelConfig;
    public DeterministicLevel? DeterministicLevel => ThBoardPlan.GetDeterministicLevel(GamesPlayed);

    /// <summary>The input from which the next board is generated.</summary>
    public ThBoardPlan BoardPlan => new(
        GameArea.Config, GameSeed, LevelConfig, WaveConfig,
        GetWaveModConfig(WaveConfig.ModTypeOrder), GetWaveTargetConfig(WaveConfig.TargetTypeOrder),
        GamesPlayed, [.. GameArea.Cats.Select(cat => cat.Data)], HasWarehouse);

    /// <summary>
    /// The board for <see cref="GameSeed"/>. Until a hunt begins, it is generated again when its input changes, such as the number of cats.
    /// </summary>
    public Map Map
    {
        get
        {
            if (_map is not null && IsGameStarted) return _map;
            var key = (GameSeed, WaveConfig, LevelConfig, GamesPlayed, HasWarehouse, GameArea.Cats.Count);
            if (_map is null || !key.Equals(_mapKey)) (_map, _mapKey) = (BoardPlan.Generate(), key);
            return _map;
        }
    }

    private bool HasWarehouse => GameArea.Buildings.Warehouse is { State.IsRuins: false };

    /// <param name="order">
    /// An index into the kinds of obstacles or targets that were picked for the current waves. If it is too high, the last kind
    /// is returned.
    /// </param>
    public ThModTypeModel GetWaveModConfig(int order) => _waveMods.AtOrNearest(order);

    /// <inheritdoc cref="GetWaveModConfig"/>
    public ThTargetTypeModel GetWaveTargetConfig(int order) => _waveTargets.AtOrNearest(order);

    /// <summary>Returns the cats that remove an obstacle of the next hunt for less energy.</summary>
    public IReadOnlyList<CatData> GetRecommendedCats() =>
        [.. (BoardPlan.ModDifficulty.Obstacles ?? []).Select(obstacle => (obstacle.Model as IObstacle)?.DemandedCat)
            .OfType<CatData>().Distinct()];

    public string GetName() => $"{LevelConfig.Name}_{WaveConfig.Name}_{_gatheredPoints}_seed({GameSeed})";

    public ThDebugInfo GetDebugInfo()
    {
        var plan = BoardPlan;
        return new(
            $"L:{plan.Level.Index}={plan.Level.Name} Points: ({_gatheredPoints})",
            $"W:{WaveConfig.Index}={WaveConfig.Name}",
            $"M:{WaveConfig.ModTypeOrder}={plan.ModType.Name}",
            $"MD:{WaveConfig.ModDifficulty}={plan.ModDifficulty.Name}",
            $"T:{WaveConfig.TargetTypeOrder}={plan.TargetType.Name}",
            $"TD:{WaveConfig.TargetDifficulty}={plan.TargetDifficulty.Name}");
    }

    /// <summary>
    /// Compares the energy that a hunt has used with the expected energy. Returns 1 for a hunt that was easy, -1 for a hard one, and 0
    /// otherwise.
    /// </summary>
    public int CalculatePlayerResult(bool isSucceed, long totalEnergySpent)
    {
        var budget = LevelConfig.BaseEnergy * WaveConfig.GroupSize;
        if (totalEnergySpent >= MathExtension.DivideAndRound(Config.HardEnergyThreshold * budget, 100, 10)) return -1;
        return isSucceed && totalEnergySpent < MathExtension.DivideAndRound(Config.EasyEnergyThreshold * budget, 100, 10) ? 1 : 0;
    }

    /// <summary>Ends the current hunt and puts the player on a suitable level, after the design data has changed the levels.</summary>
    internal void Migrate()
    {
        if (WaveConfig is ThTutorialWaveConfigModel) return;
        foreach (var cat in GetTeam())
        {
            cat.Energy.StartRestoration();
            cat.ChangeActivity(CatActivity.AI);
        }
        _catIds = null;
        LevelConfig = FindLevel();
        NextLevel();
    }

    /// <summary>Returns the level that suits the best cats of the town.</summary>
    private ThLevelConfigModel FindLevel()
    {
        var best = GameArea.Cats.Select(cat => cat.Level.Value).OrderDescending().Take(4).ToList();
        var target = Math.Max((best.Count == 0 ? 0 : best.Sum() / best.Count) + 2, 5);
        var level = Config.StartLevel;
        while (level.Index < target && level.Next is { } next) level = next;
        return level;
    }

    /// <summary>Returns the cats in the current hunt.</summary>
    private List<Cat> GetTeam() => GameArea.GetUnits<Cat>(_catIds ?? [], throwIfNotFound: false);

    private List<Cat> GetStartedTeam() =>
        IsGameStarted ? GetTeam() : throw new InvalidOperationException("Treasure Hunting game is not started");

    /// <summary>Goes on to the next level. A new player gets the start level. The last level is repeated.</summary>
    private void NextLevel()
    {
        WaveConfig = LevelConfig is null ? Config.StartWave : Config.BaseWave;
        LevelConfig = LevelConfig is null ? Config.StartLevel : LevelConfig.Next ?? LevelConfig;
        _gatheredPoints = 0;
        InitializeLevelConfig();
    }

    private void InitializeLevelConfig()
    {
        _waveTargets = Pick(LevelConfig.TargetTypeModels, Config.MaxTargetsPerWave);
        _waveMods = Pick(LevelConfig.ModTypeModels, Config.MaxModsPerWave);

        // Shuffle the whole list and not only the part that is used, because the number of draws changes all later random numbers.
        T[] Pick<T>(IEnumerable<T> types, int amount) => [.. types.ToList().Shuffle(_levelRandom, int.MaxValue).Take(amount)];
    }

    private void NextWave(FinishGame.Result result, long energySpent)
    {
        GameSeed = _levelRandom.Next();
        _catIds = null;
        var isSucceeded = result.HasFlag(FinishGame.Result.Success);
        if (isSucceeded) GamesPlayed++;

        if (WaveConfig is ThTutorialWaveConfigModel { Next: var next })
        {
            if (!isSucceeded) return;
            if (++_gatheredPoints >= LevelConfig.PointsToNextLevel) NextLevel();
            WaveConfig = next;          // Overwrites the wave that NextLevel has set, because the tutorial waves go on.
        }
        else if (energySpent > 0)
        {
            var isOwnWork = !result.HasFlag(FinishGame.Result.EnergyPurchased);
            _gatheredPoints = Math.Max(0, _gatheredPoints + CalculatePlayerResult(isSucceeded && isOwnWork, energySpent));
            if (_gatheredPoints >= LevelConfig.PointsToNextLevel)
            {
                NextLevel();
                return;
            }
            WaveConfig = WaveConfig.Next;
            if (WaveConfig == Config.BaseWave) InitializeLevelConfig();
        }
    }

    /// <summary>Replaces the player's level and wave if newer design data doesn't contain them.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        LevelConfig ??= FindLevel();
        // Before the first successful hunt, the board has a fixed layout, which only fits the start wave.
        WaveConfig ??= GamesPlayed == 0 ? Config.StartWave : Config.BaseWave;
        if (_waveTargets is null || _waveMods is null) InitializeLevelConfig();
    }
}
