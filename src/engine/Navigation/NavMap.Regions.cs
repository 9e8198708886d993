using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>Finds the cells that agents can reach, so that no agent is sent to a place that is cut off.</summary>
public sealed partial class NavMap
{
    /// <summary>
    /// Agents aren't sent to free areas of fewer cells than this. Soft obstacles enclose such an area, and the agents would have to go
    /// through them.
    /// </summary>
    private const int SmallestArea = 40;

    private readonly List<int> _sizes = [];     // the number of cells in each region
    private int[] _region = [];                 // cells with the same number can reach each other; 0 is closed

    /// <summary>
    /// Marks only the cells of the largest region as open. Soft obstacles can't split it: the cells under them stay open, but aren't free.
    /// </summary>
    private void FindOpenCells()
    {
        for (var cell = 0; cell < _isFree.Length; cell++) _isFree[cell] = _obstacles[cell] == 0 && !float.IsNaN(_level[cell]);
        NumberRegions();
        var largest = _sizes.IndexOf(_sizes.Max());
        for (var cell = 0; cell < _isFree.Length; cell++) _isOpen[cell] = _isFree[cell] &= _region[cell] == largest;

        foreach (var obstacles in _world.Active<NavSoftObstacles>())
            foreach (var (middle, radius) in obstacles.Circles) if (!IsBuiltOn(middle)) CoverSoftly(middle, radius + Margin);
        NumberRegions();
        for (var cell = 0; cell < _isFree.Length; cell++) _isFree[cell] &= _sizes[_region[cell]] >= SmallestArea;
    }

    /// <summary>Whether a building or another hard obstacle stands at this point. Soft obstacles there are ignored.</summary>
    private bool IsBuiltOn(Vector3 point)
    {
        if (IsOpen(point)) return false;        // Saves the search for most points.
        foreach (var obstacle in _world.Active<NavObstacle>()) if (obstacle.Closed?.Covers(Flat(point), margin: 0) == true) return true;
        return false;
    }

    private void CoverSoftly(Vector3 middle, float radius)
    {
        var ((left, bottom), (right, top)) = (CellAt(middle - new Vector3(radius)), CellAt(middle + new Vector3(radius)));
        for (var y = Math.Max(bottom, 0); y <= top && y < _height; y++)
            for (var x = Math.Max(left, 0); x <= right && x < _width; x++)
                if (Vector2.Distance(Middle(y * _width + x), Flat(middle)) < radius) _isFree[y * _width + x] = false;
    }

    private void NumberRegions()
    {
        Array.Clear(_region);
        _sizes.Clear();
        _sizes.Add(0);
        for (var cell = 0; cell < _region.Length; cell++)
            if (_isFree[cell] && _region[cell] == 0) _sizes.Add(NumberRegion(cell, _sizes.Count));
    }

    /// <summary>Marks all free cells that can be reached from the first one as the region with this number.</summary>
    /// <returns>How many cells the region has.</returns>
    private int NumberRegion(int first, int number)
    {
        var size = 1;
        _region[first] = number;
        _cells.Clear();
        _cells.Add(first);
        while (_cells.Count > 0)
        {
            var here = _cells[^1];
            _cells.RemoveAt(_cells.Count - 1);
            for (var i = 0; i < 4; i++)
            {
                var (x, y) = (here % _width + _neighbours[i].X, here / _width + _neighbours[i].Y);
                if (!IsFree(x, y) || _region[y * _width + x] != 0) continue;
                _region[y * _width + x] = number;
                _cells.Add(y * _width + x);
                size++;
            }
        }
        return size;
    }
}
