using System.Numerics;
using Shared.TreasureHunting.Boards;
using Util;

namespace Game.TreasureHunting;

/// <summary>The tiles of the board: their positions, which of them the team can reach, and the paths between them.</summary>
public sealed partial class TileMap(ThDataProvider dataProvider)
{
    private const int Unreached = -1;

    /// <summary>The steps from a tile to its neighbours. Their order decides between two paths of the same length.</summary>
    private static readonly V2I[] _pathOffsets = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    private readonly HashSet<Tile> _allSelectableTiles = [];
    private readonly HashSet<Tile> _groupSelectableTiles = [];
    private readonly List<Tile> _nonWalkableTiles = [];
    private readonly HashSet<Tile> _walkableTiles = [];
    private readonly List<Vector3> _path = [];
    private readonly Queue<Tile> _queue = new();
    private Tile?[] _tiles = [];

    /// <summary>For each cell, the number of steps from the start of the last search.</summary>
    private int[] _pathFinder = [];
    private Map _map = null!;
    private CatsGroup? _group;
    private float _xStart, _zStart;

    public float TileSize { get; private set; }
    public IEnumerable<Tile> Tiles => _tiles.OfType<Tile>();

    /// <summary>Closed tiles beside any walkable one.</summary>
    public IReadOnlyCollection<Tile> AllSelectableTiles => _allSelectableTiles;

    /// <summary>Closed tiles beside a tile that the team can walk to.</summary>
    public IReadOnlyCollection<Tile> GroupSelectableTiles => _groupSelectableTiles;
    public IReadOnlyList<Tile> NonWalkableTiles => _nonWalkableTiles;
    public IReadOnlyCollection<Tile> WalkableTiles => _walkableTiles;
    public bool IsCompleted => _nonWalkableTiles.Count == 0 && _walkableTiles.All(tile => tile.IsCleared);

    /// <summary>Moves tiles from one list to the end of another, each drawn at random.</summary>
    /// <returns>By how many tiles <paramref name="getFrom"/> was too short.</returns>
    public static int AddRandomTiles(List<Tile> addTo, List<Tile> getFrom, int count)
    {
        for (; count > 0 && getFrom.Count > 0; count--)
        {
            var drawn = Luck.Dice.Next(getFrom.Count);
            addTo.Add(getFrom[drawn]);
            getFrom.RemoveAt(drawn);
        }
        return count;
    }

    /// <summary>Creates the tiles of the game's board. Only the start tile is cleared.</summary>
    /// <param name="createTile">Makes the tile for a place.</param>
    public void Init(float tileSize, Func<Vector3, Tile> createTile)
    {
        Clean();
        (_map, TileSize) = (dataProvider.Map, tileSize);
        (_xStart, _zStart) = (_map.Width * 0.5f * tileSize, _map.Height * 0.5f * tileSize);
        (_tiles, _pathFinder) = (new Tile?[_map.Size], new int[_map.Size]);
        foreach (var info in _map.TileInfos.Where(info => info.IsValid))
        {
            var tile = _tiles[info.Index] = createTile(GetPosition(info.Index));
            tile.Setup(info.Index, dataProvider);
            _nonWalkableTiles.Add(tile);
        }
        SetWalkable(_tiles[_map.StartTile.Index]!);
    }

    public void Clean()
    {
        (_tiles, _group) = ([], null);
        _allSelectableTiles.Clear();
        _groupSelectableTiles.Clear();
        _nonWalkableTiles.Clear();
        _walkableTiles.Clear();
    }

    /// <summary>Sets the team, and must be called again when the team has moved without walking.</summary>
    public void SetGroup(CatsGroup group)
    {
        _group = group;
        if (GetTile(group.Index) is { IsWalkable: true } tile) UpdateGroupSelectableTiles(tile);
    }

    public void SetWalkable(Tile tile)
    {
        if (!tile.IsCleared) ChangeState(tile, TileState.Cleared);
    }

    public void SetReserved(Tile tile)
    {
        if (!tile.IsWalkable) ChangeState(tile, TileState.Reserved);
    }

    /// <param name="useGroup">Whether to count only walkable tiles that the team can reach.</param>
    public bool HasNearestWalkable(Tile tile, bool useGroup) => (useGroup ? _groupSelectableTiles : _allSelectableTiles).Contains(tile);

    public Tile? GetTile(int index) => index >= 0 && index < _tiles.Length ? _tiles[index] : null;

    /// <summary>
    /// The position of a cell, relative to the root. Columns and rows grow towards negative x and z. Cells beyond the board have positions,
    /// too.
    /// </summary>
    public Vector3 GetPosition(int x, int z) => new(_xStart - TileSize * x, 0, _zStart - TileSize * z);

    public Vector3 GetPosition(int index)
    {
        _map.Split(index, out var x, out var z);
        return GetPosition(x, z);
    }

    public Vector3 GetPositionStartPosition() => GetPosition(_map.StartTile.Index);

    public int GetIndex(Vector3 position) =>
        _map.GetIndex((int)((_xStart - position.X) / TileSize), (int)((_zStart - position.Z) / TileSize));

    public HashSet<Tile> GetNearestTiles(Tile tile) => [.. GetNeighbours(tile)];

    /// <summary>The neighbours of all given tiles, without the given tiles themselves.</summary>
    public HashSet<Tile> GetNearestTiles(IEnumerable<Tile> tiles)
    {
        var given = tiles.ToList();
        return [.. given.SelectMany(GetNeighbours).Except(given)];
    }

    public IEnumerable<Tile> GetNearestNonWalkableTiles(IEnumerable<Tile> tiles) => GetNearestTiles(tiles).Except(_walkableTiles);

    /// <summary>The tiles of a square, row by row.</summary>
    public List<Tile> GetAreaTilesWithCenter(Tile center, int radius)
    {
        var offsets = Enumerable.Range(-radius, 2 * radius + 1).ToList();
        return [.. offsets.SelectMany(z => offsets.Select(x => GetNeighbour(center, new(x, z)))).OfType<Tile>()];
    }

    /// <summary>The shortest way over walkable tiles to a tile, which may itself be closed.</summary>
    /// <returns>The places after the start, in a list that the next call overwrites; null when there is no way.</returns>
    public IReadOnlyList<Vector3>? GetPath(int fromIndex, int toIndex)
    {
        if (GetTile(fromIndex) is not { } from || GetTile(toIndex) is not { } to) return null;
        Search(from);
        if (_pathFinder[toIndex] == Unreached) return null;

        _path.Clear();
        for (var tile = to; tile != from; tile = GetTileBefore(tile)) _path.Add(GetPosition(tile.Index));
        _path.Reverse();
        return _path;

        Tile GetTileBefore(Tile tile) => GetNeighbours(tile).First(before =>
            _pathFinder[before.Index] == _pathFinder[tile.Index] - 1 && (before == from || _walkableTiles.Contains(before)));
    }

    private void ChangeState(Tile tile, TileState state)
    {
        _walkableTiles.Add(tile);
        tile.SetState(state);
        _nonWalkableTiles.Remove(tile);
        _allSelectableTiles.Remove(tile);
        _allSelectableTiles.UnionWith(GetNeighbours(tile).Where(neighbour => !_walkableTiles.Contains(neighbour)));
        UpdateGroupSelectableTiles(_group is null ? tile : _tiles[_group.Index]!);
    }

    // The start tile needn't be cleared yet: a booster may clear another tile while the team is still digging this one.
    private void UpdateGroupSelectableTiles(Tile from)
    {
        Search(from);
        _groupSelectableTiles.Clear();
        _groupSelectableTiles.UnionWith(_nonWalkableTiles.Where(tile => _pathFinder[tile.Index] != Unreached));
        foreach (var tile in Tiles) tile.View?.ShowDiggable(_groupSelectableTiles.Contains(tile));
    }

    /// <summary>Counts the steps to every tile that can be reached, breadth first. Closed tiles can be reached, but not crossed.</summary>
    private void Search(Tile from)
    {
        Array.Fill(_pathFinder, Unreached);
        _pathFinder[from.Index] = 0;
        _queue.Enqueue(from);
        while (_queue.TryDequeue(out var tile))
        {
            foreach (var next in GetNeighbours(tile))
            {
                if (_pathFinder[next.Index] != Unreached) continue;
                _pathFinder[next.Index] = _pathFinder[tile.Index] + 1;
                if (_walkableTiles.Contains(next)) _queue.Enqueue(next);
            }
        }
    }

    private IEnumerable<Tile> GetNeighbours(Tile tile) => _pathOffsets.Select(offset => GetNeighbour(tile, offset)).OfType<Tile>();

    private Tile? GetNeighbour(Tile tile, V2I offset)
    {
        _map.Split(tile.Index, out var x, out var z);
        return GetTile(x + offset.X, z + offset.Y);
    }

    private Tile? GetTile(int x, int z) => _map.IsInMapBounds(x, z) ? GetTile(_map.GetIndex(x, z)) : null;
}
