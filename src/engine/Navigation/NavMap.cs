using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>
/// Finds free ground, and paths from one point to another. It lays a fine grid over all ground, and closes the cells that obstacles cover
/// or cut off from the rest. Of the other cells, those without a soft obstacle are free.
/// </summary>
public sealed partial class NavMap
{
    private const float Cell = 0.3f;
    /// <summary>How far an agent's middle stays away from obstacles.</summary>
    private const float Margin = 0.22f;
    /// <summary>At most this many paths are searched in a frame. When many agents start at once, some get their path later.</summary>
    private const int SearchesPerFrame = 4;
    private const float Diagonal = 1.41421356f;
    /// <summary>The extra cost of a cell in a soft obstacle, so that agents go through one only if there is no other way.</summary>
    private const float SoftCost = 100;
    private static readonly (int X, int Y)[] _neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    private readonly World _world;
    private readonly List<NavArea> _grounds = [];
    private readonly PriorityQueue<int, float> _open = new();
    private readonly List<int> _cells = [];
    private Vector2 _corner;
    private int _width, _height;
    private float[] _level = [];        // NaN where there is no ground
    private short[] _obstacles = [];    // how many obstacles cover each cell
    private bool[] _isOpen = [];        // whether a cell can be reached, maybe only through a soft obstacle
    private bool[] _isFree = [];        // whether a cell is open and not covered by a soft obstacle
    private bool _isStale;              // _isOpen and _isFree have to be computed again
    private int _search;
    private int[] _seenIn = [], _cameFrom = [];
    private float[] _cost = [];

    internal NavMap(World world) => _world = world;

    /// <summary>
    /// The free point of the ground that is nearest to a point, or null if none lies within the radius. Heights are ignored.
    /// </summary>
    public Vector3? Nearest(Vector3 point, float radius)
    {
        Refresh();
        var (x, y) = CellAt(point);
        if (IsFree(x, y)) return point with { Y = _level[y * _width + x] };
        Vector3? nearest = null;
        var reach = radius;
        var rings = (int)MathF.Ceiling(MathF.Min(radius, (_width + _height) * Cell + Vector2.Distance(Flat(point), _corner)) / Cell);
        // Stop at the first ring that is farther away than the nearest point found so far: later rings are even farther.
        for (var ring = 1; ring <= rings && (ring - 1) * Cell <= reach; ring++)
            for (var dy = -ring; dy <= ring; dy++)
                for (var dx = -ring; dx <= ring; dx += Math.Abs(dy) == ring ? 1 : 2 * ring)
                {
                    if (!IsFree(x + dx, y + dy)) continue;
                    var cell = _corner + new Vector2(x + dx, y + dy) * Cell;
                    var inside = Vector2.Clamp(Flat(point), cell + new Vector2(Cell * 0.01f), cell + new Vector2(Cell * 0.99f));
                    var distance = Vector2.Distance(Flat(point), inside);
                    if (distance > reach) continue;
                    (nearest, reach) = (new(inside.X, _level[(y + dy) * _width + x + dx], inside.Y), distance);
                }
        return nearest;
    }

    /// <summary>
    /// Whether obstacles cut off a point, and all points within the radius, from the rest of the ground. Soft obstacles never do.
    /// </summary>
    public bool IsCutOff(Vector3 point, float radius) => Nearest(point, radius) is null && !IsOpen(point);

    /// <summary>
    /// Fills a list with the corners of a path. The last one is the free point nearest to the destination. Returns false if there is no
    /// free point near the start or near the destination.
    /// </summary>
    public bool FindPath(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        corners.Clear();
        if (Nearest(from, 3) is not { } start || Nearest(to, 1) is not { } end) return false;
        if (!IsClear(start, end))
        {
            Search(Index(start), Index(end));
            Straighten(start, end, corners);
        }
        if (start != from) corners.Insert(0, start);
        corners.Add(end);
        return true;
    }

    internal void Advance()
    {
        Refresh();
        var searches = SearchesPerFrame;
        foreach (var agent in _world.Active<NavAgent>())
        {
            if (agent.IsPathPending && searches-- > 0) agent.FindPath();
            agent.Advance(_world.Clock.Delta);
        }
    }

    internal bool IsFree(Vector3 point) => CellAt(point) is var (x, y) && IsFree(x, y);

    /// <summary>Like <see cref="IsFree(Vector3)"/>, but also true inside a soft obstacle.</summary>
    internal bool IsOpen(Vector3 point) => CellAt(point) is var (x, y) && IsOpen(x, y);

    internal float LevelAt(Vector3 point) => _level[Index(point)];

    internal void HandleSoftObstacles() => _isStale = true;

    internal void Open(NavObstacle obstacle)
    {
        if (obstacle.Closed is { } closed) Cover(closed, -1);
        obstacle.Closed = null;
    }

    /// <summary>Updates the grid after grounds or obstacles were added, moved or removed.</summary>
    internal void Refresh()
    {
        if (HaveGroundsChanged()) LayGrid();
        foreach (var obstacle in _world.Active<NavObstacle>())
        {
            var area = obstacle.Area;
            if (obstacle.Closed == area) continue;
            Open(obstacle);
            if (area is { } box) Cover(box, 1);
            obstacle.Closed = area;
        }
        if (_isStale) FindOpenCells();
        _isStale = false;
    }

    private bool HaveGroundsChanged()
    {
        var grounds = _world.Active<NavGround>();
        if (grounds.Count != _grounds.Count) return true;
        var i = 0;
        foreach (var ground in grounds) if (ground.Area != _grounds[i++]) return true;
        return false;
    }

    private void LayGrid()
    {
        _grounds.Clear();
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var ground in _world.Active<NavGround>())
        {
            _grounds.Add(ground.Area);
            var bounds = ground.Area.Bounds(0);
            (min, max) = (Vector2.Min(min, bounds.Min), Vector2.Max(max, bounds.Max));
        }
        _corner = min;
        (_width, _height) = _grounds.Count == 0
            ? (0, 0)
            : ((int)MathF.Ceiling((max.X - min.X) / Cell), (int)MathF.Ceiling((max.Y - min.Y) / Cell));
        var cells = _width * _height;
        (_level, _obstacles) = (new float[cells], new short[cells]);
        (_isOpen, _isFree, _region) = (new bool[cells], new bool[cells], new int[cells]);
        (_seenIn, _cameFrom, _cost, _search) = (new int[cells], new int[cells], new float[cells], 0);
        _isStale = true;
        Array.Fill(_level, float.NaN);
        foreach (var ground in _grounds)
            foreach (var cell in CellsUnder(ground, margin: 0)) _level[cell] = ground.Place.Translation.Y;
        foreach (var obstacle in _world.Active<NavObstacle>()) obstacle.Closed = null;
    }

    private void Cover(NavArea area, short change)
    {
        foreach (var cell in CellsUnder(area, Margin)) _obstacles[cell] += change;
        _isStale = true;
    }

    /// <returns>A list that is reused: valid only until the next call.</returns>
    private List<int> CellsUnder(NavArea area, float margin)
    {
        _cells.Clear();
        var (min, max) = area.Bounds(margin);
        var (left, bottom) = CellAt(new(min.X, 0, min.Y));
        var (right, top) = CellAt(new(max.X, 0, max.Y));
        for (var y = Math.Max(bottom, 0); y <= top && y < _height; y++)
            for (var x = Math.Max(left, 0); x <= right && x < _width; x++)
                if (area.Covers(Middle(y * _width + x), margin)) _cells.Add(y * _width + x);
        return _cells;
    }

    /// <summary>A*: leaves the cells of the shortest way in <see cref="_cells"/>, from the first to the last.</summary>
    private void Search(int first, int last)
    {
        _search++;
        _open.Clear();
        (_seenIn[first], _cost[first], _cameFrom[first]) = (_search, 0, first);
        _open.Enqueue(first, 0);
        while (_open.TryDequeue(out var here, out _) && here != last)
        {
            var (hereX, hereY) = (here % _width, here / _width);
            foreach (var (dx, dy) in _neighbours)
            {
                var (x, y) = (hereX + dx, hereY + dy);
                // A diagonal step must not cut the corner of an obstacle.
                if (!IsOpen(x, y) || dx != 0 && dy != 0 && !(IsFree(x, hereY) && IsFree(hereX, y))) continue;
                var next = y * _width + x;
                var cost = _cost[here] + (dx != 0 && dy != 0 ? Diagonal : 1) + (_isFree[next] ? 0 : SoftCost);
                if (_seenIn[next] == _search && _cost[next] <= cost) continue;
                (_seenIn[next], _cost[next], _cameFrom[next]) = (_search, cost, here);
                _open.Enqueue(next, cost + Estimate(x - last % _width, y - last / _width));
            }
        }
        _cells.Clear();
        for (var cell = last; cell != first; cell = _cameFrom[cell]) _cells.Add(cell);
        _cells.Reverse();
    }

    private static float Estimate(int dx, int dy)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        return Math.Max(dx, dy) + (Diagonal - 1) * Math.Min(dx, dy);
    }

    /// <summary>
    /// Adds a corner only where the path has to turn: where the next cell can't be reached in a straight line from the last corner.
    /// </summary>
    private void Straighten(Vector3 start, Vector3 end, List<Vector3> corners)
    {
        var (from, seen) = (start, start);
        foreach (var cell in _cells)
        {
            var middle = Middle(cell);
            var point = new Vector3(middle.X, _level[cell], middle.Y);
            if (!IsClear(from, point)) corners.Add(from = seen);
            seen = point;
        }
        if (!IsClear(from, end)) corners.Add(seen);
    }

    /// <summary>Whether every cell on the straight line between two points is free.</summary>
    private bool IsClear(Vector3 from, Vector3 to)
    {
        var (x, y) = CellAt(from);
        var (lastX, lastY) = CellAt(to);
        var start = (Flat(from) - _corner) / Cell;
        var way = (Flat(to) - Flat(from)) / Cell;
        var (stepX, stepY) = (Math.Sign(way.X), Math.Sign(way.Y));
        // How far along the way, from 0 to 1, the line enters the next column and the next row.
        var nextX = stepX == 0 ? float.PositiveInfinity : (x + (stepX > 0 ? 1 : 0) - start.X) / way.X;
        var nextY = stepY == 0 ? float.PositiveInfinity : (y + (stepY > 0 ? 1 : 0) - start.Y) / way.Y;
        while (IsFree(x, y))
        {
            if (x == lastX && y == lastY || MathF.Min(nextX, nextY) > 1) return true;
            if (nextX < nextY)
            {
                x += stepX;
                nextX += stepX / way.X;
            }
            else
            {
                y += stepY;
                nextY += stepY / way.Y;
            }
        }
        return false;
    }

    private bool IsOnGrid(int x, int y) => (uint)x < (uint)_width && (uint)y < (uint)_height;
    private bool IsOpen(int x, int y) => IsOnGrid(x, y) && _isOpen[y * _width + x];
    private bool IsFree(int x, int y) => IsOnGrid(x, y) && _isFree[y * _width + x];

    private (int X, int Y) CellAt(Vector3 point)
    {
        var place = (Flat(point) - _corner) / Cell;
        return ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
    }

    private int Index(Vector3 point) => CellAt(point) is var (x, y) ? y * _width + x : 0;
    private Vector2 Middle(int cell) => _corner + new Vector2(cell % _width + 0.5f, cell / _width + 0.5f) * Cell;
    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
