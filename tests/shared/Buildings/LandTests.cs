/*
 * Checks which cells of the town can be built on, and how treasure hunts open the locked land.
 * Cells answers for single cells and for rectangles, while Land holds the expansion that is next
 * in turn and counts what was found for it. Hunt dispatches the message of a finished game
 * directly, so no game has to be played. When the count is full, Unlock frees the land and moves
 * on to the next expansion.
 */
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.TreasureHunting;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Buildings;

/// <summary>
/// The sample town has four cells by two: the left half is unlocked, and on the right are two locked expansions, one above the other.
/// </summary>
public class LandTests
{
    private readonly TestTown _town = new();

    private GridCells Cells => _town.Area.Area.GridCells;
    private ExpansionManager Land => _town.Area.ExpansionManager;

    [Theory]
    [InlineData(0, 0, CellState.None)]
    [InlineData(2, 0, CellState.Locked)]
    [InlineData(4, 0, CellState.Invalid)]
    [InlineData(0, -1, CellState.Invalid)]
    public void Cells_know_what_blocks_them(int x, int y, CellState state) => Assert.Equal(state, Cells.GetCellState(x, y));

    [Fact]
    public void An_area_is_free_when_nothing_stands_on_it_but_what_moves()
    {
        // Both corners belong to the area, so occupying cell 1, 1 is enough to block it.
        var area = new GridBounds(new(0, 0), new(1, 1));
        Assert.True(Cells.IsAreaFree(area));
        Cells.SetCellState(1, 1, CellState.Occupied, isSet: true);
        Assert.False(Cells.IsAreaFree(area));
        // The second area is left out of the check, as for a building that moves away from there.
        // It covers the occupied cell and may even reach beyond the town.
        Assert.True(Cells.IsAreaFree(area, new GridBounds(new(1, 1), new(2, 2))));
        Cells.ResetCellState(CellState.Occupied);
        Assert.True(Cells.IsAreaFree(area));
        // Cell 2, 1 is locked and column -1 lies outside the town; either is enough to refuse the
        // whole area.
        Assert.False(Cells.IsAreaFree(new(new(1, 1), new(2, 1))));
        Assert.False(Cells.IsAreaFree(new(new(-1, 0), new(0, 0))));
    }

    [Fact]
    public void Expansions_are_unlocked_one_after_the_other()
    {
        // AddBuilding accepts a place on locked land, but the fountain stays blocked until the
        // expansion under it is unlocked.
        var fountain = _town.Area.Buildings.AddBuilding(_town.Design.Fountain, new(new(2, 0), GridRotation.Rotate0));
        Assert.Equal((2, true), (Land.Current!.Data.ExpansionId, fountain.IsBlocked));
        Assert.False(new Expansion.Unlock().Check(_town.Context));

        // Finds count only after a success. The 5 finds of the next hunt fill the count to 4,
        // where this expansion is finished.
        Hunt(TreasureHuntingManager.FinishGame.Result.Unknown, 3);
        Assert.Equal(0, Land.Current.Gathered);
        Hunt(TreasureHuntingManager.FinishGame.Result.Success, 5);
        Assert.Equal((4, true), (Land.Current.Gathered, Land.Current.IsFinished));

        _town.Run(new Expansion.Unlock());
        // The fountain's cell is free now, while the cell of the other expansion is still locked.
        // That one begins unfinished, so Unlock is refused again.
        Assert.Equal((3, false, CellState.Locked), (Land.Current!.Data.ExpansionId, fountain.IsBlocked, Cells.GetCellState(2, 1)));
        Assert.False(new Expansion.Unlock().Check(_town.Context));

        // Opens the land without any finds. It was the last expansion, so none is current
        // afterwards.
        _town.Run(new Expansion.DebugUnlock());
        Assert.Equal((null, CellState.None), (Land.Current, Cells.GetCellState(2, 1)));
    }

    private void Hunt(TreasureHuntingManager.FinishGame.Result result, int found) => _town.Context.Dispatcher.Dispatch(
        Records.Make<TreasureHuntingManager.FinishGame>(new { GameResult = result, UnlocksAmount = found }));
}
