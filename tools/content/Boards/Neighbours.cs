using Shared.TreasureHunting.Boards;

namespace Moxa.Content.Boards;

/// <summary>Finds the tiles that share an edge with a tile. Cats can't dig across a corner.</summary>
public static class Neighbours
{
    public static IEnumerable<int> Beside(this Map board, int tile)
    {
        board.Split(tile, out var x, out var y);
        foreach (var (nextX, nextY) in ((int, int)[])[(x - 1, y), (x, y - 1), (x + 1, y), (x, y + 1)])
            if (board.HasTile(nextX, nextY)) yield return board.GetIndex(nextX, nextY);
    }
}
