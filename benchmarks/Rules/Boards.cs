using BenchmarkDotNet.Attributes;
using Shared.Player;
using Shared.TreasureHunting.Boards;
using Shared.Utilities;
using SharedTests.Design;

namespace RulesBenchmarks;

/// <summary>
/// The cost of generating a board, compared with the least that it could cost: drawing its random numbers. The server generates every board
/// again to check what was found there.
/// </summary>
[MemoryDiagnoser]
public class Boards
{
    private const int Draws = 150;

    private BoardPlan _hunt = null!;
    private BoardPlan _dungeon = null!;
    private long _seed;

    [GlobalSetup]
    public void Build()
    {
        var design = new SampleDesign();
        var town = new PlayerContext(new DesignModels(design.Data), null, null, DateTime.UnixEpoch).Player.GameArea;
        _hunt = town.TreasureHunting.BoardPlan with { Wave = design.Ring[1], GamesPlayed = 1, HasWarehouse = true };
        _dungeon = town.ThDungeon.BoardPlan;
    }

    [Benchmark(Baseline = true, Description = "the draws of a hunt's board alone")]
    public int Numbers()
    {
        var (rand, sum) = (new Rand(_seed++), 0);
        for (var i = 0; i < Draws; i++) sum += rand.Next(25);
        return sum;
    }

    [Benchmark(Description = "the board of a hunt, 6 x 5")]
    public Map Hunt() => (_hunt with { Seed = _seed++ }).Generate();

    [Benchmark(Description = "the map of a dungeon, 6 x 5")]
    public Map Dungeon() => (_dungeon with { Seed = _seed++ }).Generate();
}
