/*
 * Draws a board as rows of two-character cells, followed by the legend and a line for each target,
 * item and booster. Draw cuts the tile indices into rows of Width and asks Cell for the two
 * characters of each, while the lists get their coordinates from Place, which leaves the
 * conversion to the board.
 */
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Moxa.Content.Boards;

/// <summary>A board as text: a picture, and a list of all that lies on it.</summary>
public static class BoardPicture
{
    public const string Legend = "@ start  # soil  % scenery  & scenery that hides things well  o target  c chest  $ coins  * other finds";

    public static string Draw(Map board) =>
        string.Join('\n', (string[])
        [
            $"{board.Title}, {board.TileSet}", "",
            .. Enumerable.Range(0, board.Size).Select(index => Cell(board, index)).Chunk(board.Width).Select(row => string.Join(' ', row).TrimEnd()), "",
            Legend, "",
            .. board.TargetInfos.Select(target => $"{Place(board, target.Index)} {target.Item.Name}{Content(target)}"),
            .. board.ItemInfos.Select(item => $"{Place(board, item.Index)} {item.Item.Name} {item.InitialAmount}"),
            .. board.BoosterInfos.Select(booster => $"{string.Join(' ', booster.Indices.Select(index => Place(board, index)))} {booster.Type}"),
        ]);

    private static string Cell(Map board, int index)
    {
        var tile = board.TileInfos[index];
        // The first arm that fits wins, so a cleared tile shows as @ whatever else is true of it,
        // and resistant scenery has to be asked for before plain scenery.
        var ground = tile switch
        {
            { IsValid: false } => ' ',
            { InitialState: TileState.Cleared } => '@',
            { HasResistantObstacle: true } => '&',
            { HasObstacle: true } => '%',
            _ => '#',
        };
        // There is room for one find: a target on the tile keeps an item there from being drawn,
        // though both appear in the lists.
        var find = board.TargetInfos.FirstOrDefault(target => target.Index == index) is { } target ? target.IsRequired ? 'o' : 'c'
            : board.ItemInfos.FirstOrDefault(item => item.Index == index) is not { } item ? ' '
            : item.Item.ItemCategory == ItemCategory.Currency ? '$' : '*';
        return $"{ground}{find}";
    }

    /// <summary>A tile's column and row, counted from 1.</summary>
    private static string Place(Map board, int index)
    {
        board.Split(index, out var x, out var y);
        return $"{x + 1},{y + 1}";
    }

    private static string Content(ThTargetInfo target) =>
        target.IsRequired ? "" : target.ChestContent is { } content ? $" with {string.Join(", ", content)}" : ", empty";
}
