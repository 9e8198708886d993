using Moxa.Content.Boards;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Moxa.Content.Playing;

/// <summary>
/// Plays a board like a player who sees only the open tiles and a hint about the distance to the next target: digs outwards from the start,
/// until all targets are found or the energy is gone.
/// </summary>
public sealed class Hunt
{
    private readonly Map _map;
    private readonly HashSet<int> _open = [];

    public Hunt(Map map, IReadOnlyCollection<CatData> team, long energy, Random luck)
    {
        _map = map;
        var budget = energy;
        var missing = map.TargetInfos.Where(target => target.IsRequired).Select(target => target.Index).ToHashSet();
        Open(map.StartTile.Index, missing);
        while (missing.Count > 0)
        {
            // The game's hints only tell near from far. So the player doesn't find the best tile, but the better one of two random tiles.
            var edge = Edge().ToList();
            if (edge.Count == 0) break;
            var tile = Enumerable.Range(0, 2).Select(_ => edge[luck.Next(edge.Count)])
                .MinBy(guess => missing.Min(target => Distance(guess.Index, target)))!;
            var cost = tile.Obstacle?.DemandedCat is { } friend && team.Contains(friend) ? tile.ReducedRequiredEnergy : tile.RequiredEnergy;
            if (cost > energy) break;
            energy -= cost;
            Open(tile.Index, missing);
        }
        Won = missing.Count == 0;
        EnergyLeft = energy;
        EnergySpent = budget - energy;
    }

    public bool Won { get; }
    public long EnergyLeft { get; }
    public long EnergySpent { get; }
    public int Tiles => _open.Count - 1;

    /// <summary>All items from the open tiles, including those in chests.</summary>
    public IEnumerable<ItemAmount> Finds => _map.ItemInfos.Where(item => _open.Contains(item.Index)).Select(item => new ItemAmount(item.Item, item.InitialAmount))
        .Concat(
            _map.TargetInfos.Where(target => _open.Contains(target.Index)).SelectMany(target => target.ChestContent ?? new ItemArray()));

    private void Open(int tile, HashSet<int> missing)
    {
        _open.Add(tile);
        missing.Remove(tile);
    }

    private IEnumerable<TileInfo> Edge() =>
        from tile in _map.TileInfos
        where tile.IsValid && !_open.Contains(tile.Index) && _map.Beside(tile.Index).Any(_open.Contains)
        select tile;

    private int Distance(int from, int to)
    {
        _map.Split(from, out var x, out var z);
        _map.Split(to, out var toX, out var toZ);
        return Math.Abs(x - toX) + Math.Abs(z - toZ);
    }
}
