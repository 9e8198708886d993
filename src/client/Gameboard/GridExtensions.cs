using System.Numerics;
using Game.GameCamera;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard;

/// <summary>Where the cells of the town's grid lie in the world, and where there is room on them.</summary>
public static class GridExtensions
{
    public const float CellSize = 1.2f;

    private static readonly GridPosition _nowhere = new(-1, -1);

    /// <summary>The area with this many columns and rows that begins with the first cell.</summary>
    public static GridBounds CellsFrom(GridPosition first, int width, int height) =>
        new(first, new(first.X + width - 1, first.Y + height - 1));

    extension(GridCells cells)
    {
        public float GridSpaceX(float x) => x / CellSize - cells.Data.OffsetX;
        public float GridSpaceY(float z) => z / CellSize - cells.Data.OffsetY;

        public GridPosition WorldToGrid(Vector3 point) =>
            new((int)MathF.Floor(cells.GridSpaceX(point.X)), (int)MathF.Floor(cells.GridSpaceY(point.Z)));

        /// <summary>Converts a point of the grid, where whole numbers are the corners of cells.</summary>
        public Vector3 GridToWorld(float x, float y, float height = 0) =>
            new((x + cells.Data.OffsetX) * CellSize, height, (y + cells.Data.OffsetY) * CellSize);

        /// <summary>The middle of a cell, on the ground.</summary>
        public Vector3 GridToWorld(GridPosition cell) => cells.GridToWorld(cell.X + 0.5f, cell.Y + 0.5f);

        /// <summary>
        /// The rectangle on the ground between the middles of the first and the last cell: x and z of its corner, and its size.
        /// </summary>
        public (Vector2 Corner, Vector2 Size) GridToWorld(GridBounds area)
        {
            var (min, max) = (cells.GridToWorld(area.Min), cells.GridToWorld(area.Max));
            return (new(min.X, min.Z), new(max.X - min.X, max.Z - min.Z));
        }

        public void SetCellState(GridBounds area, CellState state, bool value)
        {
            for (var y = area.Min.Y; y <= area.Max.Y; y++)
                for (var x = area.Min.X; x <= area.Max.X; x++) cells.SetCellState(x, y, state, value);
        }

        public GridPosition FindClosestPointOnGrid(GridPosition cell) =>
            new(Math.Clamp(cell.X, 0, cells.Data.Width - 1), Math.Clamp(cell.Y, 0, cells.Data.Height - 1));

        /// <summary>The height of the land at a cell. For a cell outside the grid, this is the height of the nearest cell in it.</summary>
        public float GetHeight(GridPosition cell)
        {
            var (x, y) = cells.FindClosestPointOnGrid(cell);
            return cells.GetCellHeight(x, y);
        }

        /// <summary>
        /// The centre if it is free, or else the nearest free cell on the smallest square ring around it that has one; (-1, -1) if
        /// there is none.
        /// </summary>
        public GridPosition FindClosestUnoccupied(GridPosition center)
        {
            if (cells.IsCellFree(center.X, center.Y)) return center;
            for (var ring = 1; ; ring++)
            {
                var (nearest, distance, isOnGrid) = (_nowhere, int.MaxValue, false);
                for (var y = center.Y - ring; y <= center.Y + ring; y++)
                    for (var x = center.X - ring; x <= center.X + ring; x++)
                    {
                        if (!cells.IsInGridBounds(x, y)) continue;
                        isOnGrid = true;
                        var (dx, dy) = (x - center.X, y - center.Y);
                        var isOnRing = Math.Max(Math.Abs(dx), Math.Abs(dy)) == ring;
                        if (!isOnRing || dx * dx + dy * dy >= distance || !cells.IsCellFree(x, y)) continue;
                        (nearest, distance) = (new(x, y), dx * dx + dy * dy);
                    }
                // If no cell is found, give up when the ring is larger than the grid, or at once if the first ring lies outside it.
                if (nearest != _nowhere || !isOnGrid || ring > cells.Data.Width + cells.Data.Height) return nearest;
            }
        }

        /// <summary>Adds the free cells that are less than the radius away.</summary>
        public void FindUnoccupiedCellsInCircle(GridPosition center, int radiusInCells, List<GridPosition> result)
        {
            for (var y = center.Y - radiusInCells; y <= center.Y + radiusInCells; y++)
                for (var x = center.X - radiusInCells; x <= center.X + radiusInCells; x++)
                {
                    var (dx, dy) = (x - center.X, y - center.Y);
                    if (dx * dx + dy * dy < radiusInCells * radiusInCells && cells.IsCellFree(x, y)) result.Add(new(x, y));
                }
        }

        /// <summary>Looks for room for an area of some size, near a point of the world.</summary>
        public bool FindPlaceForArea(GridBounds area, out GridBounds place, Vector3 searchCenter)
        {
            var isFound = cells.FindPlacesForArea(area, out var places, searchCenter, 1);
            place = isFound ? places[0] : default;
            return isFound;
        }

        /// <summary>
        /// Looks for several places, along a square spiral around a point. The places that it finds stay marked as occupied until the next
        /// <see cref="GameAreaObject.UpdateGridState"/>, so that no two of them overlap.
        /// </summary>
        /// <returns>Whether any place was found.</returns>
        public bool FindPlacesForArea(GridBounds area, out List<GridBounds> places, Vector3 searchCenter, int amountNeedRects)
        {
            places = [];
            var cell = cells.WorldToGrid(searchCenter);
            for (var (offset, sign) = (0, 1); cells.IsInGridBounds(cell.X, cell.Y); offset++, sign = -sign)
            {
                if (cells.CheckLine(ref cell, (sign, 0), offset, area, out var place)) places.Add(place);
                if (cells.CheckLine(ref cell, (0, sign), offset, area, out place)) places.Add(place);
                if (places.Count >= amountNeedRects) return true;
            }
            return places.Count > 0;
        }

        /// <summary>Moves the cell up to <paramref name="offset"/> steps along a line, until the area fits there.</summary>
        public bool CheckLine(ref GridPosition cell, (int X, int Y) step, int offset, GridBounds area, out GridBounds place)
        {
            var (width, height) = (area.Max.X - area.Min.X, area.Max.Y - area.Min.Y);
            for (var i = 0; i < offset; i++)
            {
                cell = new(cell.X + step.X, cell.Y + step.Y);
                // For an area that is one cell wide or deep, this width or height is 0, but at least one place has to be tried.
                var first = new GridPosition(cell.X - width / 2, cell.Y - height / 2);
                if (cells.IsCanFitAreaInRect(area, CellsFrom(first, Math.Max(width, 1), Math.Max(height, 1)), out place)) return true;
            }
            place = default;
            return false;
        }

        /// <summary>Tries each cell of a rectangle as the area's first cell. Marks the first place that has room as occupied.</summary>
        public bool IsCanFitAreaInRect(GridBounds area, GridBounds search, out GridBounds place)
        {
            var (width, height) = (area.Max.X - area.Min.X, area.Max.Y - area.Min.Y);
            for (var x = search.Min.X; x <= search.Max.X; x++)
                for (var y = search.Min.Y; y <= search.Max.Y; y++)
                {
                    // If the last cell of the area's first column isn't free, skip all places that would contain this cell, too.
                    if (!cells.IsCellFree(x, y + height))
                    {
                        y += height;
                        continue;
                    }
                    place = new(new(x, y), new(x + width, y + height));
                    if (!cells.IsCellFree(x, y) || !cells.IsCellFree(x, y + height / 2) || !cells.IsAreaFree(place)) continue;
                    cells.SetCellState(place, CellState.Occupied, true);
                    return true;
                }
            place = area;
            return false;
        }

        /// <summary>Whether the player sees the middle of a cell.</summary>
        public bool IsCellInCameraBounds(int x, int y)
        {
            var camera = CameraManager.MainCamera!;
            var point = camera.WorldToScreen(cells.GridToWorld(new GridPosition(x, y)));
            var size = camera.World.Screen.Size;
            return point.Z > 0 && point.X >= 0 && point.X <= size.X && point.Y >= 0 && point.Y <= size.Y;
        }

        /// <summary>
        /// Roughly the cells that the player sees: a rectangle around the cell in the middle of the screen. The rectangle ends where the
        /// row and the column of that cell leave the screen, so its corners may be off the screen.
        /// </summary>
        public GridBounds GetRectInCameraBounds()
        {
            var center = cells.WorldToGrid(CameraManager.CameraTargetGround());
            int Edge(int from, int step, int end, Func<int, bool> isSeen)
            {
                var edge = from;
                for (var at = from; step > 0 ? at < end : at > end; at += step)
                {
                    if (!isSeen(at)) return at - step;
                    edge = at;
                }
                return edge;
            }
            bool Column(int x) => cells.IsCellInCameraBounds(x, center.Y);
            bool Row(int y) => cells.IsCellInCameraBounds(center.X, y);
            return new(new(Edge(center.X, -1, 0, Column), Edge(center.Y, -1, 0, Row)),
                new(Edge(center.X, 1, cells.Data.Width, Column), Edge(center.Y, 1, cells.Data.Height, Row)));
        }
    }
}
