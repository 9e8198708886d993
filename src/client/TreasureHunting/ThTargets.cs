using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting;

/// <summary>The targets that are hidden on the board, and how near they are to a tile.</summary>
public sealed class ThTargets(TileMap tileMap, ThDataProvider dataProvider)
{
    private readonly List<ThTarget> _targets = [];

    /// <summary>
    /// Maps the index of each tile with a hidden part to the target that the part belongs to. Sorted, so that the choice between equally
    /// near parts is always the same.
    /// </summary>
    private readonly SortedDictionary<int, ThTarget> _targetsLookup = [];

    /// <summary>Directions on the board. Their values are degrees.</summary>
    public enum Direction { Up = 0, Left = 90, Down = 180, Right = 270 }

    public IReadOnlyList<ThTarget> Targets => _targets;

    /// <summary>Whether all required targets have been found, which wins the game.</summary>
    public bool Collected => _targets.TrueForAll(static target => target.Collected || !target.IsRequired);

    /// <summary>Whether all targets have been found, including the chests.</summary>
    public bool AllCollected => _targets.TrueForAll(static target => target.Collected);

    public void Reset()
    {
        _targets.Clear();
        _targetsLookup.Clear();
        foreach (var parts in dataProvider.Map.TargetInfos.GroupBy(part => part.Item))
        {
            var target = new ThTarget(parts);
            _targets.Add(target);
            foreach (var part in parts) _targetsLookup[part.Index] = target;
        }
    }

    /// <summary>Counts the hidden part on a tile as found.</summary>
    public ThTargetInfo? TryAdd(Tile tile) => _targetsLookup.Remove(tile.Index, out var target) ? target.TryAdd(tile.Index) : null;

    public ThTargetInfo? TryGet(Tile tile) => _targetsLookup.GetValueOrDefault(tile.Index)?.TryGet(tile.Index);
    public bool HasTarget(Tile tile) => _targetsLookup.ContainsKey(tile.Index);
    public Item? GetTargetItem(Tile tile) => TryGet(tile)?.Item;
    public IEnumerable<Tile> GetTargetsTiles() => _targetsLookup.Keys.Select(tileMap.GetTile).OfType<Tile>();

    public bool HasTargetAdjacent(int tileIndex) => GetWaysToParts(tileIndex).Any(way => Distance(way) == 1);
    public bool HasTargetNearby(int tileIndex) => GetWaysToParts(tileIndex).Any(way => Distance(way) == 2);

    /// <summary>Where the nearest hidden part lies; up when there is none.</summary>
    public Direction GetTargetDirection(int tileIndex)
    {
        var (x, z) = GetWaysToParts(tileIndex).DefaultIfEmpty().MinBy(Distance);
        if (Math.Abs(x) > Math.Abs(z)) return x > 0 ? Direction.Right : Direction.Left;
        return z >= 0 ? Direction.Up : Direction.Down;
    }

    /// <summary>The length of an offset in tiles. A diagonal neighbour is one tile away.</summary>
    private static int Distance(V2I way) => Math.Max(Math.Abs(way.X), Math.Abs(way.Y));

    /// <summary>The offsets from a tile to each hidden part on another tile, in columns and rows.</summary>
    private IEnumerable<V2I> GetWaysToParts(int tileIndex)
    {
        dataProvider.Map.Split(tileIndex, out var fromX, out var fromZ);
        foreach (var index in _targetsLookup.Keys)
        {
            dataProvider.Map.Split(index, out var x, out var z);
            if (index != tileIndex) yield return new(x - fromX, z - fromZ);
        }
    }
}
