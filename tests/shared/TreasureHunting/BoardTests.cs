/*
 * Checks which boards the plans of the hunts and of the dungeon produce. A test takes a plan from
 * a fresh town, varies it through "with" and calls Generate, or reads the finished Map of the
 * hunts. Items and Describe turn a board into text, so one comparison covers the tiles, what lies
 * on them and the order of the lists. Changes to the design data come before the plan or map is
 * read.
 */
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.TreasureHunting;

public class BoardTests
{
    private readonly TestTown _town = new();

    /// <summary>
    /// Each read makes a new copy, so a test can vary it without touching the town. GamesPlayed is
    /// 1 because a plan with 0 stands for the tutorial.
    /// </summary>
    private ThBoardPlan Plan =>
        _town.Area.TreasureHunting.BoardPlan with { GamesPlayed = 1, HasWarehouse = true, Wave = _town.Design.Ring[1] };

    [Fact]
    public void The_first_board_is_laid_out_by_hand()
    {
        var board = _town.Area.TreasureHunting.Map;
        Assert.Equal(("board.17", TreasureHuntingTileSet.Grass, 7), (board.Title.Key, board.TileSet, board.StartTile.Index));
        Assert.Equal([4, 0], board.TargetInfos.Select(target => target.Index));
        Assert.Equal("4 Coins 30, 0 LuckyToken 2, 1 Coins 35, 2 Coins 35", Items(board));
    }

    /// <summary>If the order of random numbers or lists changes, older versions of the game create other boards.</summary>
    [Fact]
    public void A_seed_gives_the_same_board_for_ever()
    {
        var board = (Plan with { Seed = 11, Level = _town.Design.HuntLevels[1] }).Generate();
        // An index counts along the rows of six tiles: 22 is row 3, column 4, both from zero.
        // Booster4T2 at 16, 21, 23 and 28 therefore covers the four neighbours of the first Lamp.
        // A target can share its tile with an obstacle, as Lamp and Box do at 22.
        Assert.Equal(
            [
                "..##@#", "##.###", "######", "######", "..####",
                "Booster2T1 11 17, Booster4T2 16 21 23 28", "Stone 18, Box 19, Box 22, Stone 27, Stone 29",
                "Lamp 22, Lamp 18, Lamp 21, Lamp 15, Lamp 23",
            ],
            Describe(board));
        Assert.Equal(
            "22 Coins 10, 18 Coins 10, 21 Coins 10, 15 MollyToken 1, 19 Yarn 1, 16 MollyToken 1, 7 Bell 1, 10 Coins 14, 11 Coins 14, 20 Coins 14, 2 Coins 14, 14 Coins 14",
            Items(board));

        var cellar = _town.Area.ThDungeon.BoardPlan;
        board = (cellar with { Seed = 1, Wave = cellar.Wave.Next, Token = _town.Design["LuckyToken"] }).Generate();
        Assert.Equal(
            ["..###.", "..##..", ".#####", "#####@", "##.#.#", "", "Brick 3, Brick 15, Brick 16, Brick 22", "Door 3, GoldChest 14, SilverChest 22, SilverChest 16"],
            Describe(board));
        // The Door comes first and is skipped, as only the three chests after it are checked for
        // content.
        Assert.Equal(["LuckyToken: 3", "Coins: 20", "Coins: 20"],
            board.TargetInfos.Skip(1).Select(chest => chest.ChestContent!.Single().ToString()));
    }

    [Fact]
    public void Without_a_warehouse_there_are_no_things_to_find()
    {
        // Proves that this seed yields things at all; without it the second assertion could pass
        // by chance.
        Assert.Contains(Plan.Generate().ItemInfos, item => item.Item.ItemCategory == ItemCategory.Things);
        Assert.DoesNotContain((Plan with { HasWarehouse = false }).Generate().ItemInfos,
            item => item.Item.ItemCategory == ItemCategory.Things);
    }

    [Fact]
    public void A_cat_without_favourite_items_hides_nothing()
    {
        _town.Design.Data.With(new { Cats = new[] { _town.Design.Lucky, new CatData { Name = "Grumpy" }.With(new { OfferType = OfferType.Offer }) }, _loyaltyItems = (object?)null });
        // One seed might happen not to pick the cat without favourites, so twenty are tried.
        for (var seed = 0; seed < 20; seed++)
            Assert.DoesNotContain((Plan with { Seed = seed }).Generate().ItemInfos, item => item.Item is null);
    }

    [Fact]
    public void A_tutorial_wave_may_have_no_targets()
    {
        _town.Design.Hunts.StartWave.With(new { _guarantee = (ItemAmount?)null });
        // Compared with the handmade board above, only the LuckyToken on tile 0 is gone; the coins
        // keep their tiles and amounts.
        Assert.Equal("4 Coins 30, 1 Coins 35, 2 Coins 35", Items(_town.Area.TreasureHunting.Map));
    }

    [Fact]
    public void A_board_that_is_too_small_says_so()
    {
        // Two by two gives four tiles at most. The error has to name level, wave and seed, because
        // these are what one needs to build the same plan again.
        var wave = Records.Make<ThWaveConfigModel>(
            new { Name = "Tiny", ModDifficulty = 1, MapConfig = Records.Make<ThMapConfigModel>(new { BoardWidth = 2, BoardHeight = 2 }) });
        var error = Assert.Throws<InvalidOperationException>(() => (Plan with { Wave = wave, Seed = 5 }).Generate());
        Assert.Equal("The board of level HuntLevel1, wave Tiny with seed 5 has too few tiles for what lies on it.", error.Message);
    }

    [Fact]
    public void In_the_dungeon_targets_keep_away_from_the_start()
    {
        var cellar = _town.Area.ThDungeon.BoardPlan;
        for (var seed = 0; seed < 50; seed++)
        {
            var board = (cellar with { Seed = seed, Wave = cellar.Wave.Next }).Generate();
            board.Split(board.StartTile.Index, out var startX, out var startY);
            // A difference above 1 on one axis is enough, so the eight tiles around the start are
            // ruled out. With the start on 23 (column 5, row 3), a gold chest on 16 (column 4, row
            // 2) would fail and one on 14 passes. Other silver chests may lie close by.
            Assert.All(board.TargetInfos.Where(target => target.IsRequired || target.IsGoldChest), target =>
            {
                board.Split(target.Index, out var x, out var y);
                Assert.True(Math.Abs(x - startX) > 1 || Math.Abs(y - startY) > 1);
            });
        }
    }

    [Theory]
    [InlineData(5, 50, 3, 2)]
    [InlineData(5, 100, 5, 0)]
    [InlineData(0, 50, 0, 0)]
    public void A_part_of_a_pile_is_rounded_up(long amount, int percentage, long taken, long left)
    {
        var pile = new ItemInfo(0, _town.Design["Coins"], amount);
        // Get has to come first in the tuple, since it lowers the ActualAmount read after it: half
        // of 5 is 2.5, so 3 are taken and 2 stay.
        Assert.Equal((taken, left), (pile.Get(percentage), pile.ActualAmount));
    }

    private static string Items(Map board) =>
        string.Join(", ", board.ItemInfos.Select(item => $"{item.Index} {item.Item.Name} {item.InitialAmount}"));

    /// <summary>The tiles row by row, and what lies on them.</summary>
    private static IEnumerable<string> Describe(Map board) =>
    [
        .. board.TileInfos.Select(tile => tile.InitialState switch { TileState.None => '.', TileState.Cleared => '@', _ => '#' })
            .Chunk(board.Width).Select(row => new string(row)),
        string.Join(", ", board.BoosterInfos.Select(booster => $"{booster.Type} {string.Join(' ', booster.Indices)}")),
        string.Join(", ", board.TileInfos.Where(tile => tile.HasObstacle).Select(tile => $"{((Model)tile.Obstacle!).Name} {tile.Index}")),
        string.Join(", ", board.TargetInfos.Select(target => $"{target.Item.Name} {target.Index}")),
    ];
}
