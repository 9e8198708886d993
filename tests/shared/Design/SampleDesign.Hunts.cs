/*
 * Builds the boards for treasure hunts and for the dungeon, with their targets, obstacles and
 * chests. Hunts and Cellar are the roots: each refers to a start wave, and the waves refer to
 * their maps and to the next wave. Chain links levels that come to an end, while Close links waves
 * into a ring that goes on for ever. Records used in several places are kept in properties, so
 * that each name stands for a single record.
 */
using Shared.TreasureHunting;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;
using static SharedTests.Design.Records;

namespace SharedTests.Design;

/// <content>The boards: two levels of hunts, and a dungeon.</content>
public sealed partial class SampleDesign
{
    /// <summary>A tutorial wave on a small board, and then two waves in turn.</summary>
    public ThConfigModel Hunts => field ??= Make<ThConfigModel>(new
    {
        Name = "Hunts", MaxTargetsPerWave = 1, MaxModsPerWave = 1, EasyEnergyThreshold = 50, HardEnergyThreshold = 80,
        TitleIdPrefix = "board.", MinTitleIdPostfix = 1, MaxTitleIdPostfix = 20,
        StartWave = Make<ThTutorialWaveConfigModel>(new { Name = "Lesson", GroupSize = 1, MapConfig = Board(12, 4, 3), Next = Ring[0], _guarantee = Amount("LuckyToken:2") }),
        BaseWave = Ring[0], StartLevel = HuntLevels[0],
    });

    /// <summary>
    /// The first level leads to the second, which has no next one. Both refer to the same Lamps and
    /// Stones.
    /// </summary>
    public ThLevelConfigModel[] HuntLevels => field ??= Chain(HuntLevel(1), HuntLevel(2));

    /// <summary>
    /// Wave1 and Wave2 follow each other without end. The tutorial wave of Hunts leads into this
    /// ring but isn't part of it, so it is played only once. Wave2 sets both difficulties to 1, the
    /// position of ManyLamps and ManyStones in their lists counted from zero.
    /// </summary>
    public ThWaveConfigModel[] Ring => field ??= Close(
        Make<ThWaveConfigModel>(new { Name = "Wave1", GroupSize = 3, MapConfig = Board(20, 6, 5) }),
        Make<ThWaveConfigModel>(new { Name = "Wave2", GroupSize = 3, MapConfig = Board(25, 6, 5), ModDifficulty = 1, TargetDifficulty = 1 }));

    /// <summary>A dungeon with two maps. The second one has a gold chest.</summary>
    public DungeonConfigModel Cellar => field ??= Make<DungeonConfigModel>(new
    {
        Name = "Cellar", UnlockRequirement = Never, StartWave = Cellars[0], Energy = 100, StartCostEnergy = 10, RestoreEnergyThreshold = 50, TileEnergy = 2, ModEnergy = 3,
        _trialDuration = TimeSpan.FromDays(3), _trialToken = this["LuckyToken"], _tokensQueue = new[] { this["MollyToken"], this["LuckyToken"] },
        _freeCharges = new[] { 1, 1, 1, 1, 1, 2, 3 }, _chargeCost = new[] { 10, 20, 40 },
        _goldChestRewards = new[] { Reward("MollyToken:3"), Reward("MollyToken:2 Premium:1"), Reward("MollyToken:1 Premium:5") }, GoldChestRepeatIndex = 2,
        TotalLevelsForEmptyChests = 4, TotalEmptyChests = 2, EmptyChestsPerLevel = 1,
        TargetModel = Make<ThTargetTypeModel>(new
        {
            Name = "WayOut", Type = ThTargetType.FindDoor, _difficulties = new ThTargetDifficultyModel[]
            {
                Finds("Anteroom", [SilverChest], [3], [1]), Finds("Treasury", [GoldChest, SilverChest], [1, 2], [0, 2]),
            },
        }),
        ModModel = Make<ThModTypeModel>(new
        {
            Name = "Rubble", _difficulties = new ThModDifficultyModel[]
            {
                Make<DungeonModSimpleObstacleDifficultyModel>(new
                {
                    Name = "SomeRubble", _obstacles = new[] { Make<DungeonSimpleObstacleModel>(new { Name = "Brick" }) }, _amounts = new[] { 4 },
                }),
            },
        }),
    });

    /// <summary>
    /// The second map has target difficulty 1, which selects Treasury with its gold chest, while
    /// the first map uses Anteroom. After the second map the ring leads back to the first.
    /// </summary>
    private ThWaveConfigModel[] Cellars => field ??= Close(
        Make<ThWaveConfigModel>(new { Name = "Cellar1", MapConfig = Board(20, 6, 5) }),
        Make<ThWaveConfigModel>(new { Name = "Cellar2", MapConfig = Board(20, 6, 5), TargetDifficulty = 1 }));

    /// <summary>
    /// Both Anteroom and Treasury contain this chest, so it has to be one shared record: a second
    /// one with the same name would make DesignModels throw.
    /// </summary>
    public DungeonChestModel SilverChest => field ??= Make<DungeonChestModel>(new { Name = "SilverChest", Content = Reward("Coins:20") });
    public DungeonChestModel GoldChest => field ??= Make<DungeonChestModel>(new { Name = "GoldChest", Content = Reward("MollyToken:1") });

    /// <summary>A level whose boards have stones, which Lucky removes for half the energy, and resistant boxes.</summary>
    private ThLevelConfigModel HuntLevel(int index) => Make<ThLevelConfigModel>(new
    {
        Name = $"HuntLevel{index}", Index = index, BaseEnergy = 10, TileEnergy = 2, ModEnergy = 3, PointsToNextLevel = 3,
        BaseCoins = 100L, TargetCoinsPercentage = 30, OtherTilesCoinsPercentage = 33,
        _tokenPlacement = new[] { ThItemPlacementType.Target, ThItemPlacementType.Simple },
        _itemPlacement = new[] { ThItemPlacementType.Simple, ThItemPlacementType.Resistant },
        _targetTypeModels = new[] { Lamps }, _modTypeModels = new[] { Stones },
    });

    /// <summary>
    /// The order matters, since waves choose a difficulty by its position: FewLamps is 0 and
    /// ManyLamps is 1.
    /// </summary>
    private ThTargetTypeModel Lamps => field ??= Make<ThTargetTypeModel>(new
    {
        Name = "Lamps", _difficulties = new ThTargetDifficultyModel[]
        {
            Make<ThFindItemDifficultyModel>(new { Name = "FewLamps", Target = this["Lamp"], Amount = 2 }),
            Make<ThFindItemDifficultyModel>(new { Name = "ManyLamps", Target = this["Lamp"], Amount = 5, HiddenAmount = 2 }),
        },
    });

    /// <summary>
    /// The first difficulty has no obstacles at all, so that a wave without a ModDifficulty gets a
    /// board free of stones. Stone refers to the record of Lucky itself, which is why cats and
    /// boards have to come from the same SampleDesign.
    /// </summary>
    private ThModTypeModel Stones => field ??= Make<ThModTypeModel>(new
    {
        Name = "Stones", _difficulties = new ThModDifficultyModel[]
        {
            Make<ThModSimpleObstacleDifficultyModel>(new { Name = "NoStones" }),
            Make<ThModSimpleObstacleDifficultyModel>(new
            {
                Name = "ManyStones", _amounts = new[] { 3, 2 }, _boosters = new[] { ThBoosterType.Booster2T1, ThBoosterType.Booster4T2 },
                _obstacles = new[]
                {
                    Make<ThSimpleObstacleModel>(new { Name = "Stone", DemandedCat = Lucky, ReduceEnergyPercentage = 50 }),
                    Make<ThSimpleObstacleModel>(new { Name = "Box", IsResistant = true }),
                },
            }),
        },
    });

    /// <summary>
    /// The three arrays belong together by position and need the same length. In Treasury the gold
    /// chest has amount 1 and hidden amount 0, and the silver chest has 2 and 2.
    /// </summary>
    private DungeonFindDoorDifficultyModel Finds(string name, DungeonChestModel[] chests, int[] amounts, int[] hidden) =>
        Make<DungeonFindDoorDifficultyModel>(new
        {
            Name = name, Target = this["Door"], IsHidden = true, _chestsModels = chests, _chestsAmounts = amounts, _chestsHiddenAmounts = hidden,
        });

    /// <summary>
    /// The tiles may be fewer than the cells of the board: the lesson fills all 12 cells of its 4
    /// by 3 board, while 20 or 25 tiles leave some of the 30 cells of a 6 by 5 board empty.
    /// </summary>
    private static ThMapConfigModel Board(int tiles, int width, int height) =>
        Make<ThMapConfigModel>(new { TilesAmount = tiles, BoardWidth = width, BoardHeight = height });

    /// <summary>
    /// Starts at 1 because each step sets the Next of the level before. The last level keeps none,
    /// and a single level is returned unchanged.
    /// </summary>
    private static ThLevelConfigModel[] Chain(params ThLevelConfigModel[] levels)
    {
        for (var i = 1; i < levels.Length; i++) levels[i - 1].With(new { Next = levels[i] });
        return levels;
    }

    /// <summary>
    /// Numbers the waves from 1 and links each to the one after it. The remainder takes the last
    /// wave back to the start: with two waves, i = 1 gives (1 + 1) % 2 = 0. A single wave would
    /// lead to itself.
    /// </summary>
    private static ThWaveConfigModel[] Close(params ThWaveConfigModel[] waves)
    {
        for (var i = 0; i < waves.Length; i++) waves[i].With(new { Index = i + 1, Next = waves[(i + 1) % waves.Length] });
        return waves;
    }
}
