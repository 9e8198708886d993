/*
 * Checks the rules of tiles, targets, backpack and energy directly on their classes, without a
 * town or frames to wait for. DrawnBoard.LayOut turns a drawing into a TileMap and its data, which
 * a test changes step by step, checking the state in between. Later checks in a test therefore
 * build on earlier calls, and their order matters.
 */
using System.Numerics;
using Game.TreasureHunting;

namespace ClientTests;

/// <summary>The rules of a board, without a scene.</summary>
public sealed class BoardRulesTests
{
    [Fact]
    public void Columns_and_rows_grow_towards_negative_x_and_z()
    {
        var (tiles, _) = new DrawnBoard("S##/###").LayOut();
        // With 3 columns, 2 rows and tiles of size 5, x is 7.5 - 5 * column and z is 5 - 5 * row.
        // Tile 5 is in column 2 and row 1, which gives -2.5 and 0.
        Assert.Equal([new Vector3(7.5f, 0, 5), new(-2.5f, 0, 0)], [tiles.GetPosition(0), tiles.GetPosition(5)]);
        // The second point is the corner where tiles 1, 2, 4 and 5 meet, and it goes to the one
        // with the lowest column and row.
        Assert.Equal([5, 1], [tiles.GetIndex(tiles.GetPosition(5)), tiles.GetIndex(new(0, 0, 2.5f))]);
        // A radius of 1 means a square of 3 by 3 cells, diagonals included, cut off at the board's
        // edge.
        Assert.Equal([0, 1, 3, 4], tiles.GetAreaTilesWithCenter(tiles.GetTile(0)!, 1).Select(tile => tile.Index));
    }

    /// <summary>
    /// A path leaves out the start and includes the target, which may itself be closed. Tile 1 can
    /// thus be reached at once, but tile 2 only after tile 1 is cleared.
    /// </summary>
    [Theory]
    [InlineData("", 0, "")]
    [InlineData("", 1, "1")]
    [InlineData("", 2, null)]
    [InlineData("2", 2, null)]
    [InlineData("1 3", 4, "1 4")]
    [InlineData("3 6 7", 8, "3 6 7 8")]
    // Both ways round the closed tile in the middle are equally long. The path takes the one that reaches the target from the row above.
    [InlineData("1 2 5 3 6 7", 8, "1 2 5 8")]
    public void A_path_leads_over_walkable_tiles_only(string cleared, int to, string? path)
    {
        var (tiles, _) = new DrawnBoard("S##/###/###").LayOut();
        foreach (var digit in cleared.Where(char.IsDigit)) tiles.SetWalkable(tiles.GetTile(digit - '0')!);
        // Null means that there is no way, while an empty path means that the team is already
        // there, so the two must not be mixed up.
        Assert.Equal(path, tiles.GetPath(0, to) is { } points ? string.Join(' ', points.Select(tiles.GetIndex)) : null);
    }

    [Fact]
    public void The_team_gets_only_at_what_borders_its_own_cleared_area()
    {
        var (tiles, _) = new DrawnBoard("S###/.###").LayOut();
        tiles.SetGroup(new() { Index = 0 });
        // Tile 5 touches the start only at a corner, which isn't enough.
        Assert.Equal([1], Indices(tiles.GroupSelectableTiles));

        tiles.SetWalkable(tiles.GetTile(3)!);
        Assert.Equal([1], Indices(tiles.GroupSelectableTiles));
        Assert.Equal([1, 2, 7], Indices(tiles.AllSelectableTiles));

        tiles.SetReserved(tiles.GetTile(1)!);
        tiles.SetReserved(tiles.GetTile(2)!);
        tiles.SetReserved(tiles.GetTile(3)!);
        // Reserved tiles count as part of the team's area although they can't be selected
        // themselves. The area now runs through 1, 2 and 3 and borders 5, 6 and 7.
        Assert.Equal([5, 6, 7], Indices(tiles.GroupSelectableTiles));
        Assert.True(tiles.GetTile(3)!.IsCleared);

        // ToList is needed because SetWalkable changes the set that is being walked through.
        // Reserved tiles are not in that set, so the board is complete only after the second loop.
        foreach (var tile in tiles.NonWalkableTiles.ToList()) tiles.SetWalkable(tile);
        Assert.False(tiles.IsCompleted);
        foreach (var tile in tiles.Tiles) tiles.SetWalkable(tile);
        Assert.True(tiles.IsCompleted);
    }

    /// <summary>
    /// Adjacent means one step away, diagonals included, and nearby two steps, so a target at (1,
    /// 1) is the former only. Up points to later rows, wins on an exact diagonal and is also the
    /// answer without any target. In "T#SC" the chest counts as a target, and being closer it sets
    /// the direction.
    /// </summary>
    [Theory]
    [InlineData("S#/#T", true, false, ThTargets.Direction.Up)]
    [InlineData("S##/##T", false, true, ThTargets.Direction.Right)]
    [InlineData("T##/###/##S", false, true, ThTargets.Direction.Down)]
    [InlineData("T##S", false, false, ThTargets.Direction.Left)]
    [InlineData("T#SC", true, true, ThTargets.Direction.Right)]
    [InlineData("S#", false, false, ThTargets.Direction.Up)]
    public void Hints_tell_how_near_the_hidden_parts_are(string drawing, bool isAdjacent, bool isNearby, ThTargets.Direction direction)
    {
        var (tiles, data) = new DrawnBoard(drawing).LayOut();
        var targets = new ThTargets(tiles, data);
        targets.Reset();
        var start = data.Map.StartTile.Index;
        Assert.Equal((isAdjacent, isNearby), (targets.HasTargetAdjacent(start), targets.HasTargetNearby(start)));
        Assert.Equal(direction, targets.GetTargetDirection(start));
    }

    [Fact]
    public void A_part_counts_once_and_chests_are_not_needed_to_win()
    {
        var (tiles, data) = new DrawnBoard("STTC").LayOut();
        var targets = new ThTargets(tiles, data);
        targets.Reset();
        Assert.NotNull(targets.TryAdd(tiles.GetTile(1)!));
        Assert.Null(targets.TryAdd(tiles.GetTile(1)!));
        Assert.Equal((1, 2, false), (targets.Targets[0].Found, targets.Targets[0].Count, targets.Collected));
        targets.TryAdd(tiles.GetTile(2)!);
        // Collected is enough to win and ignores chests, while AllCollected waits for them too.
        Assert.Equal((true, false), (targets.Collected, targets.AllCollected));
        targets.TryAdd(tiles.GetTile(3)!);
        Assert.True(targets.AllCollected);
    }

    [Fact]
    public void The_backpack_takes_shares_rounded_up_from_the_board_itself()
    {
        var board = new DrawnBoard("S1C");
        var (tiles, data) = board.LayOut();
        var (backpack, tile) = (new Backpack(), tiles.GetTile(1)!);
        backpack.Reset(data);
        Assert.Null(backpack.TryAddItem(tile, 0));
        // 61% of 10 coins is 6.1, rounded up to 7, so 3 stay on the tile. The increase by 50% then
        // makes them 4.5, rounded up to 5, and the one for an item that isn't there changes
        // nothing.
        Assert.Equal(7, backpack.TryAddItem(tile, 61)!.Amount);
        backpack.TryIncreaseAmount(tile, 50, board.Target);
        backpack.TryIncreaseAmount(tile, 50, board.Coins);
        Assert.Equal(5, data.Map.ItemInfos[0].ActualAmount);

        backpack.TryAddItem(tile, 100);
        backpack.TryAddChest(data.Map.TargetInfos[0]);
        // The 19 coins are 7 + 5 from the tile and 7 from the chest. GeneratedItems has 10, as
        // many as were drawn, without the 2 added or the chest's 7.
        Assert.Equal((19, 10), (backpack.GatheredItems.GetAmount(board.Coins), backpack.GeneratedItems.GetAmount(board.Coins)));
        Assert.False(backpack.HasNotGatheredResources);
        // Asking clears the flag, so a second reader would miss the change.
        Assert.Equal([true, false], [backpack.IsDirty(), backpack.IsDirty()]);
    }

    [Fact]
    public void Energy_is_never_overdrawn_and_is_not_counted_after_the_win()
    {
        var energy = new CatsGroupEnergy();
        energy.Reset(energy: 10, maxEnergy: 20);
        energy.ToSpend(4);
        // A cost above what is left is refused as a whole and not paid in part, so 6 remains.
        energy.ToSpend(7);
        Assert.Equal(6, energy.Energy);
        energy.NotifyWin();
        energy.ToSpend(6);
        energy.RestoreEnergy(99);
        // Restoring stops at the maximum of 20. After the win neither the 6 spent nor the refill
        // is recorded, and Reset must lift that state again for the checks below.
        Assert.Equal((20, 4, false), (energy.Energy, energy.TotalEnergySpent, energy.IsEnergyBought));

        energy.Reset(energy: 0, maxEnergy: 20);
        energy.RestoreEnergy(5);
        Assert.Equal((5, 0, true), (energy.Energy, energy.TotalEnergySpent, energy.IsEnergyBought));
    }

    /// <summary>
    /// Sorted, so that the checks don't depend on the order in which the tile sets are enumerated.
    /// </summary>
    private static IEnumerable<int> Indices(IEnumerable<Tile> tiles) => tiles.Select(tile => tile.Index).Order();
}
