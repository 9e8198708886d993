/*
 * Checks the expansions first and then the grids that refer to them. The last expansion supplies
 * the number from which the ids of the others are counted. The ids of all expansions then form the
 * set in which every cell id of a grid has to be found. Without a game record or expansions there
 * is nothing to compare, and the check ends without a problem.
 */
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>
/// Every cell belongs to an expansion. One expansion is open from the start, and the others open in the order of their ids. The open one is
/// last in the list, because the story refers to the others by their position there.
/// </summary>
public sealed class PlacesCoverTheTown : ICheck
{
    private static readonly string[] _maps =
        [nameof(GridCellsData.CellStatesCompressed), nameof(GridCellsData.CellIdsCompressed), nameof(GridCellsData.CellHeightsCompressed)];

    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game || game.Many("_expansions") is not { Count: > 0 } places) yield break;

        var open = places[^1];
        if (!open.Flag(nameof(ExpansionData.StartUnlocked)))
            yield return open.Wrong("the last place has to be the one with StartUnlocked.");
        // Counting starts at the open place's own id: if that is 0, the others need 1, 2, 3 in
        // list order.
        var number = open.Number(nameof(ExpansionData.ExpansionId));
        foreach (var place in places.SkipLast(1))
        {
            // The count goes on whether or not an id fits, so a single wrong id is reported once
            // and doesn't shift the numbers expected of later places.
            number++;
            if (place.Flag(nameof(ExpansionData.StartUnlocked))) yield return place.Wrong("only the last place is open from the start.");
            if (place.Number(nameof(ExpansionData.ExpansionId)) != number)
                yield return place.Wrong($"its ExpansionId has to be {number}: places open in the order of their numbers.");
            // A missing UnlockItem is reported too, because Is returns false for null.
            var key = place.One(nameof(ExpansionData.UnlockItem));
            if (place.Number(nameof(ExpansionData.UnlockAmount)) < 1 || !key.Is(ItemCategory.ExpansionUnlock))
                yield return place.Wrong(
                    $"its UnlockItem has to be of the kind {ItemCategory.ExpansionUnlock}, and its UnlockAmount above 0.");
        }

        // Cell ids are bytes, so the places' ids are converted to the same type for the comparison
        // below.
        var known = places.Select(place => (byte)place.Number(nameof(ExpansionData.ExpansionId))).ToHashSet();
        foreach (var grid in game.Many(nameof(GameAreaData.Grids)))
        {
            var size = grid.Number(nameof(GridCellsData.Width)) * grid.Number(nameof(GridCellsData.Height));
            foreach (var field in _maps)
            {
                var cells = Source.TownMap.Unpacked(grid.Text(field) ?? "");
                // Each map holds one entry per cell, so a grid of 40 by 30 needs 1200. Ids are
                // compared only if the length is right, and only the first unknown one is named.
                if (cells.Length != size) yield return grid.Wrong($"{field} has {cells.Length} cells instead of {size}.");
                else if (field == nameof(GridCellsData.CellIdsCompressed) && cells.Except(known).Any())
                    yield return grid.Wrong($"no place has the number {cells.Except(known).First()}: its cells would stay dark for ever.");
            }
        }
    }
}
