using Shared.TreasureHunting.Boards;

namespace Moxa.Content.Boards;

/// <summary>Plays a board to its end by a simple rule: it always digs the cheapest tile that can be reached.</summary>
public static class Digger
{
    /// <returns>How often the team had to rest before it had found everything.</returns>
    /// <exception cref="InvalidOperationException">The team can never find everything.</exception>
    public static int Dig(Map board, long energy)
    {
        var missing = board.TargetInfos.Where(target => target.IsRequired).Select(target => target.Index).ToHashSet();
        if (missing.Count == 0) throw new InvalidOperationException("there is nothing to find.");
        var beside = new PriorityQueue<int, int>();
        var seen = new HashSet<int> { board.StartTile.Index };
        Look(board.StartTile.Index);

        var (rests, left) = (0, energy);
        while (missing.Count > 0)
        {
            if (!beside.TryDequeue(out var tile, out var price))
                throw new InvalidOperationException($"no way leads to tile {missing.First()}.");
            if (price > energy) throw new InvalidOperationException($"a tile takes {price} energy, and the smallest team has {energy}.");
            if (price > left) (rests, left) = (rests + 1, energy);
            left -= price;
            missing.Remove(tile);
            Look(tile);
        }
        return rests;

        void Look(int from)
        {
            foreach (var next in board.Beside(from).Where(seen.Add)) beside.Enqueue(next, board.TileInfos[next].RequiredEnergy);
        }
    }
}
